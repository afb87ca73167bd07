/*
 * Builds a running 3D room on a canvas inside the given container and returns the handle by which
 * the page steers it. The helpers for camera, seats, walking, people and television are made once
 * and share one mutable state object. Furniture and figures load side by side, and the canvas
 * stays transparent until the room is built or has failed. Each animation frame that is due runs
 * step(), which moves things on, and then draw() once the room is ready. dispose() first sets a
 * flag that late loads check, so that they stop or free what they bring.
 */
import { Group, MOUSE, type Object3D, PerspectiveCamera } from 'three';
import { OrbitControls } from 'three/addons/controls/OrbitControls.js';
import { createCharacterArt } from '@/characters/figure/createCharacterArt';
import { setPetObstacles } from '@/characters/pets/petObstacles';
import { denRoomLayout } from '@/core/den/denRoomLayout';
import { isReducedMotion } from '@/core/presence/quietMotion';
import { PLAIN_LAYOUT, ROOM_LAYOUTS } from '@/core/rooms/roomLayouts';
import type { SeatLayout } from '@/core/rooms/seatLayout';
import { useSettingsStore } from '@/core/settings/settingsStore';
import { buildUnknownRoom, WORLD_ROOMS } from '../readyMade/worldRooms';
import { createSceneCamera } from './camera/sceneCamera';
import { createDen } from './den/den';
import { loadDenMaker } from './den/denMaker';
import { createDenMirrors } from './den/denMirrors';
import { createDiagnostics } from './diagnostics';
import { freeGraphics } from './freeGraphics';
import { listenToKeys } from './input/keyboard';
import { createMouseLook, hasFinePointer } from './input/mouseLook';
import { listenToPointer } from './input/pointer';
import { createAvatars } from './people/avatars';
import { createCameraFeeds } from './people/cameraFeeds';
import { drawMatte } from './people/drawMatte';
import { createJoinPulses } from './people/joinPulses';
import { createPetPlaces } from './people/petPlaces';
import { createPixelRatio } from './pixelRatio';
import { project } from './project';
import type { RoomObject } from './roomObject';
import { createLitScene, lookOf } from './sceneLook';
import { createSceneRenderer, qualityOf } from './sceneRenderer';
import { type SceneState, type SceneTheme, sceneThemeOf, seatOf } from './sceneState';
import { createSeatDots } from './seats/seatDots';
import { createSeatPrompt } from './seats/seatPrompt';
import { createSeats, seatBlocks } from './seats/seats';
import { createRoomSounds } from './sounds/createRoomSounds';
import { createFilmArea } from './television/filmArea';
import { createScreenFocus } from './television/screenFocus';
import { createTelevision } from './television/television';
import { createTvPicture } from './television/tvPicture';
import { createTvReports } from './television/tvReports';
import type { GameActivityGroup, VisitScene, VisitSceneOptions } from './visitScene';
import { boxAround, floorBlocks } from './walking/floorBlocks';
import { createOwnAvatar } from './walking/ownAvatar';
import { createWalking } from './walking/walking';
import { createRehearsal, warmUp } from './warmUp';

/**
 * Also shown when a Den can't be rebuilt after an edit, not just when the first build fails.
 */
const NO_FURNITURE =
  'Lounge furniture or textures could not load. Close and reopen the room to retry; voice is still connected.';
const NO_PEOPLE =
  'Room artwork could not load. Close and reopen the lounge to retry; voice is still connected.';
/** Holds until the scene clears it with an empty text: the picture stands still meanwhile. */
const STOPPED = '3D rendering stopped. Close the lounge to return to the regular voice view.';

/** A screen of 60 pictures a second then shows every second one. */
const EARLY_MS = 4;
/**
 * Motion slows down after a long gap instead of jumping: a gap of 300 ms still moves things by
 * 0.05 s.
 */
const LONGEST_STEP_SECONDS = 0.05;
/** While something lies over the room, such as the tablet: what the person does there comes first. */
const COVERED_INTERVAL_MS = 300;

function layoutOf(theme: SceneTheme): SeatLayout {
  // An empty Den stands in until the real one is furnished; den.ts then replaces the layout, the
  // half size and the walls in the state.
  if (theme === 'Den') return denRoomLayout({ items: [] });
  return theme === 'Plain' ? PLAIN_LAYOUT : ROOM_LAYOUTS[theme];
}

/** Draws a room and everybody in it until it is disposed of. Throws where the device can't draw in 3D. */
export function createVisitScene(options: VisitSceneOptions): VisitScene {
  const { container, session, onStatus } = options;
  const theme = sceneThemeOf(options.theme);
  const look = lookOf(theme);
  // The quality is read once: this function doesn't follow later changes of the setting, so they
  // need a new scene.
  const quality = qualityOf(useSettingsStore.getState().roomQuality);
  const shadows = quality.shadows && theme === 'Den';
  const renderer = createSceneRenderer(quality, look.exposure, shadows);
  const canvas = renderer.domElement;
  const { scene, sun } = createLitScene(look, shadows);
  const camera = new PerspectiveCamera(44, 1, 0.1, 180);
  camera.position.set(4, 3.2, 5.2);
  container.append(canvas);
  const controls = new OrbitControls(camera, canvas);
  Object.assign(controls, { enablePan: false, enableDamping: true, dampingFactor: 0.08 });
  // By default OrbitControls zooms with the middle button and pans with the right one; here each
  // of the three turns the camera.
  controls.mouseButtons = { LEFT: MOUSE.ROTATE, MIDDLE: MOUSE.ROTATE, RIGHT: MOUSE.ROTATE };
  controls.target.set(0, 0.85, 0);

  // The helpers hold on to this very object, so change its fields and never replace it. Fields
  // such as layout and blocks get whole new values when a room is furnished, so read them afresh
  // instead of keeping a copy.
  const state: SceneState = {
    options,
    session,
    theme,
    container,
    canvas,
    scene,
    camera,
    controls,
    layout: layoutOf(theme),
    halfSize: 6,
    blocks: [],
    crowns: [],
    walls: [],
    disposed: false,
    inputEnabled: true,
    view: 'follow',
    firstPerson: false,
    screenFocus: false,
    tableFocus: null,
    self: null,
    seated: false,
    pending: null,
    keys: new Set(),
    cursorFreed: false,
  };
  const sounds = createRoomSounds(theme, options.onStatus);
  const write = createDiagnostics(canvas);

  const tv = createTelevision(theme);
  scene.add(tv.group);
  // A Den lights it in its own way.
  if (theme !== 'Den') drawMatte(tv.group);
  const sceneCamera = createSceneCamera(state, tv);
  const picture = createTvPicture(state, tv);
  const film = createFilmArea(state, tv, picture);
  const focus = createScreenFocus(state, sceneCamera, tv);
  const mouse = createMouseLook(state, sceneCamera);
  // Made for every theme, but without a maker it stays idle: no targets, nothing usable and
  // nothing hidden. Only build() opens it, and only for a Den.
  const den = createDen(state, {
    mouse,
    tv,
    // Runs after each furnishing and again when a door changes what blocks the floor. The room is
    // set first because code that runs from here may already need it.
    onFurnished(colliders, furnished) {
      room = furnished;
      blockFloor(colliders);
      dots.rebuild();
      picture.align();
      // The camera follows the size of the room.
      if (framedHalf !== state.halfSize) resize();
      framedHalf = state.halfSize;
    },
  });
  const own = createOwnAvatar(state, sounds, sceneCamera.placeBehind);
  const seats = createSeats(state, own, () => {
    if (state.view === 'overview') setView('follow');
    // Whoever furnishes needs the mouse for the plan.
    if (hasFinePointer() && !den.isDraft) void mouse.capture();
  });
  const walk = createWalking(state, { seats, sounds, comeDown: () => setView('follow') });
  const dots = createSeatDots(state);
  const prompt = createSeatPrompt(state, seats, film);
  const pulses = createJoinPulses(scene, canvas);
  const feeds = createCameraFeeds();
  const avatars = createAvatars(state, {
    pulses,
    feeds,
    pets: createPetPlaces(state),
    isHidden: den.isHidden,
    onMissing: missPeople,
  });
  const rehearse = createRehearsal(renderer, scene, camera, () => state.disposed);
  const reflect = createDenMirrors(state, avatars.showReflected);
  const reportTv = createTvReports(state, tv, den);
  const pointer = listenToPointer(state, {
    look: mouse,
    seats,
    dots,
    den,
    television: tv.group,
    isTelevision: (object) => object === tv.screen || object === tv.idle,
    watchTelevision: () => focus.set(true),
    isPerson: (object) => [...avatars.views.values()].some(({ group }) => group === object),
    wake: sounds.resume,
  });
  // The arrows look things up when a key is pressed. offersSeat in particular changes from frame
  // to frame, so passing its value would freeze the first answer.
  const stopKeys = listenToKeys(state, mouse, {
    wake: sounds.resume,
    leaveScreen: () => focus.set(false),
    sitOrStand: () => seats.sitOrStand(),
    interact,
    offersSeat: () => prompt.offersSeat,
  });

  // The Den's callback above uses this and the room, so it must not run before these lines;
  // furnish() first sets it off, at the very end. Starting at 0 makes the first furnishing count
  // as a new size.
  let framedHalf = 0;
  let room: RoomObject | null = null;
  let activities: GameActivityGroup[] = [];
  let isReady = false;
  // Names are kept apart from the objects, because a name may be hidden before the room that holds
  // it is built.
  const hiddenNames = new Set<string>();

  // Tells whether something was used. In a Den that takes a thing within 2.8 metres; in other
  // rooms the answer is false.
  function interact(): boolean {
    const thing = den.usable();
    if (thing) den.use(thing);
    return thing !== null;
  }

  // Used by the page and by the scene itself, for instance when walking brings the camera down, so
  // the page hears of both through onViewChange. Focus on the screen is given up before the camera
  // moves.
  function setView(view: SceneState['view']) {
    focus.drop();
    sceneCamera.setView(view);
    room?.setOverview(view === 'overview');
    options.onViewChange?.(view);
  }

  // The room: built over several frames, shown when its light is there.

  /** People and pets go round what stands there. */
  function blockFloor(colliders: Object3D) {
    const { layout } = state;
    // Both lists are replaced as a whole, never added to, so this can run again after each edit or
    // door without old blocks staying behind.
    state.blocks = [...seatBlocks(layout), ...floorBlocks(colliders)];
    setPetObstacles(state.blocks.map((block) => boxAround(block, layout.bounds)));
  }

  // Gives null for a Den when the scene was disposed of while its pieces loaded, which is why
  // furnish() treats the result as optional.
  async function build() {
    if (theme === 'Den') return den.open(await loadDenMaker());
    const colliders = new Group();
    const { serverName: name, serverIconUrl: iconUrl, serverBannerUrl: bannerUrl } = options;
    const buildRoom = theme === 'Plain' ? buildUnknownRoom : WORLD_ROOMS[theme];
    const built = await buildRoom(scene, colliders, { name, iconUrl, bannerUrl });
    blockFloor(colliders);
    state.crowns = built.crowns ?? [];
    return built;
  }

  // Never rejects. On failure it reports the error and still goes on to show the canvas and call
  // onReady, so the page doesn't wait forever for a room that won't come.
  async function furnish() {
    write({ environment: 'loading', roomTheme: theme });
    try {
      const built = await build();
      // dispose() ran while no room was known here, so a room that arrives later has to be freed
      // on the spot.
      if (state.disposed) return built?.dispose();
      room = built;
      // The view and the activities may have changed during the build, when there was no room to
      // tell.
      room?.setOverview(state.view === 'overview');
      room?.setGameActivities?.(activities);
      await room?.ready;
      if (room?.rehearsal) await rehearse(room.rehearsal);
      // setNamedVisible() found nothing for these names if it was called before the build, so they
      // are applied now, before the first picture.
      for (const name of hiddenNames) {
        const object = scene.getObjectByName(name);
        if (object) object.visible = false;
      }
      if (!state.disposed) await warmUp(renderer, scene, camera);
      if (state.disposed) return;
      write({ environment: 'ready' });
    } catch (error) {
      if (state.disposed) return;
      console.warn('The room could not be built.', error);
      write({ environment: 'error' });
      onStatus(NO_FURNITURE);
    }
    isReady = true;
    canvas.style.opacity = '1';
    options.onReady?.();
  }

  async function invitePeople() {
    write({ artwork: 'loading' });
    try {
      const kit = await createCharacterArt('worn');
      // Figures that arrive after the end were never handed to the avatars, so nobody else would
      // free them.
      if (state.disposed) return kit.dispose();
      avatars.setKit(kit);
      write({ artwork: 'ready' });
    } catch (error) {
      missPeople(error);
    }
  }

  function missPeople(error: unknown) {
    if (state.disposed) return;
    console.warn('The figures could not load.', error);
    write({ artwork: 'error' });
    onStatus(NO_PEOPLE);
  }

  // Frames.

  function draw() {
    // From above, the back of a Den's television would hide the room.
    tv.group.visible = theme !== 'Den' || state.view === 'follow' || tv.faces(camera.position);
    // The television's picture and the film area are brought up to date before the render that
    // shows them.
    picture.draw();
    film.update();
    avatars.leaveOutUnseen(performance.now());
    // Either call hides overlays for this one picture and returns the function that brings them
    // back, so it has to run after the render.
    const showOverlays = state.screenFocus ? avatars.hideOverlays() : avatars.clearFilm(film);
    reflect(den.mirrors);
    renderer.render(scene, camera);
    den.drawn();
    showOverlays();
  }

  let framedPlace = '';

  // Runs in every step but acts only when the place changes; otherwise it would pull the camera
  // back to the seat while the person looks around. Standing gives an empty text, the same as at
  // the start, so whoever arrives on their feet sets off nothing.
  function followSeat() {
    const seat = state.self && seatOf(state, state.self);
    // Seat 0 is a seat too, so the test is against null and not for a truthy number.
    const seated = seat !== null;
    // Seats get other numbers when a Den is furnished.
    const place = seated ? String(state.layout.seats[seat]) : '';
    if (place === framedPlace) return;
    framedPlace = place;
    state.seated = seated;
    if (state.view === 'follow' && !state.screenFocus) {
      sceneCamera.applyLimits();
      sceneCamera.frameSeat();
    }
    mouse.tell();
  }

  let frame = 0;
  let last = performance.now();
  let drawn = 0;
  // At 30 pictures a second this gives 29.3 ms. On a 60 Hz screen one frame, 16.7 ms, is too
  // early, and two, 33.3 ms, are enough even if the second comes slightly soon.
  const interval = 1000 / quality.framesPerSecond - EARLY_MS;
  const watchSpeed = createPixelRatio(quality.pixelRatio, last);

  function tick(time: number) {
    // Asked for first, so that an error further down doesn't end the loop and a dispose() during
    // this frame cancels the next one.
    frame = requestAnimationFrame(tick);
    pulses.update(time);
    const gap = time - last;
    // A skipped frame leaves the last time alone, so the gap keeps growing until a picture is due.
    if (document.hidden || gap < (state.inputEnabled ? interval : COVERED_INTERVAL_MS)) return;
    last = time;
    drawn++;
    // While something covers the room, gaps of 300 ms are intended and would look like a slow
    // device, so speed isn't measured then.
    const ratio = state.inputEnabled && watchSpeed(gap, time);
    if (ratio) {
      renderer.setPixelRatio(ratio);
      resize();
    }
    step(Math.min(gap / 1000, LONGEST_STEP_SECONDS), time);
    if (isReady) {
      draw();
      report();
    } else if (room?.rehearsal) void rehearse(room.rehearsal);
  }

  // The order matters: doors and the own place are updated before walking, the new place is sent
  // after it, and the pointer comes after the camera.
  function step(dt: number, time: number) {
    tv.update(den.isDraft);
    room?.update?.(time);
    den.update();
    own.sync();
    if (theme === 'Campfire' && drawn % 3 === 0) {
      // The fire is at the centre, so the distance is the length of (x, z): 5 for someone at 3, 4.
      // Until the own place is known, the point the camera looks at is used. Every third picture
      // is enough for a volume.
      const { x, z } = state.self ?? controls.target;
      sounds.fireDistance(Math.hypot(x, z));
    }
    followSeat();
    mouse.update();
    // Before the room is there, the list of blocks is empty and people would walk through the
    // furniture to come.
    if (room) walk(dt);
    own.send();
    prompt.update(den.usable(), time);
    dots.update();
    avatars.update(dt, time);
    sceneCamera.update(dt, time);
    pointer.update();
    reportTv();
  }

  // Called right after draw(), so that the counts of calls and triangles belong to the picture
  // just made.
  function report() {
    const { self } = state;
    const { render } = renderer.info;
    write({
      avatars: avatars.views.size,
      animatedAvatars: avatars.bodies,
      localX: self?.x ?? '',
      localZ: self?.z ?? '',
      drawCalls: render.calls,
      triangles: render.triangles,
      cameraView: state.view,
      cameraYaw: controls.getAzimuthalAngle(),
      cameraPitch: controls.getPolarAngle(),
      cameraDistance: controls.getDistance(),
      cameraTargetX: controls.target.x,
      cameraTargetZ: controls.target.z,
      cameraTransition: sceneCamera.moving,
      seated: state.seated,
      seatDots: dots.shown,
      screenStream: picture.streamId,
      screenFocused: state.screenFocus,
      youtube: picture.hasPage,
    });
  }

  function resize() {
    // A container without a size would give 0 / 0 as the aspect and spoil the camera's projection;
    // with at least 1 each, it is 1.
    const [width, height] = [Math.max(1, container.clientWidth), Math.max(1, container.clientHeight)];
    renderer.setSize(width, height);
    picture.resize(width, height);
    camera.aspect = width / height;
    camera.updateProjectionMatrix();
    if (state.screenFocus) focus.frame();
    else sceneCamera.resize();
    // A canvas of a new size is empty until it is drawn again.
    if (isReady) draw();
  }

  const resizing = new ResizeObserver(resize);
  const listening = new AbortController();
  canvas.addEventListener(
    'webglcontextlost',
    (event) => {
      // Without this the browser would not restore the context, and the handler below would never
      // run.
      event.preventDefault();
      onStatus(STOPPED);
    },
    { signal: listening.signal },
  );
  canvas.addEventListener(
    'webglcontextrestored',
    () => {
      room?.redraw?.();
      onStatus('');
    },
    { signal: listening.signal },
  );

  container.style.backgroundColor = look.background;
  canvas.style.opacity = '0';
  if (!isReducedMotion()) canvas.style.transition = 'opacity 0.4s';
  resize();
  resizing.observe(container);
  // Neither load is awaited. Each catches its own errors, so missing figures don't hold up the
  // room, nor the other way round.
  void furnish();
  void invitePeople();
  frame = requestAnimationFrame(tick);

  return {
    pickAvatar: avatars.pick,
    snapshot() {
      // The picture is gone once the browser has shown it.
      draw();
      // Encoding has to start in the same task as the drawing. The promise gives null if the
      // browser can't make the image.
      return new Promise((done) => canvas.toBlob(done, 'image/jpeg', 0.85));
    },
    sitOrStand: seats.sitOrStand,
    interact,
    walkToSeat: seats.walkToSeat,
    changeSeat: seats.changeSeat,
    setView,
    // The choice is kept in any view, but the camera moves at once only when it follows the person
    // and no screen is in focus.
    setFirstPerson(on) {
      if (on === state.firstPerson) return;
      state.firstPerson = on;
      if (state.view !== 'follow' || state.screenFocus) return;
      // Whoever is just getting up moves on to the new place, not first to the old one.
      if (state.seated || sceneCamera.moving) sceneCamera.frameSeat();
      else sceneCamera.placeBehind();
      sceneCamera.applyLimits();
      if (!state.seated) sceneCamera.settle();
    },
    setSoundsEnabled(on) {
      sounds.setEnabled(on);
      den.setSounds(on);
    },
    tableSound: sounds.table,
    fireDistance: sounds.fireDistance,
    setCameraFeeds: feeds.set,
    setGameActivities(groups) {
      activities = groups;
      room?.setGameActivities?.(groups);
    },
    setDen(next, isDraft) {
      den.setDen(next, isDraft).catch((error) => {
        if (state.disposed) return;
        console.warn('The Den could not be built.', error);
        onStatus(NO_FURNITURE);
      });
    },
    setDenDashboard: den.setDashboard,
    setDenMusic: den.setMusic,
    denEffect: den.effect,
    setScreen: picture.setScreen,
    setVideoElement: picture.setVideoElement,
    setScreenFocus: focus.set,
    showChat: (userId, text) => avatars.showChat(userId, text, film),
    setTableFocus(next) {
      state.tableFocus = next;
      if (!state.seated || state.view !== 'follow' || state.screenFocus) return;
      sceneCamera.applyLimits();
      sceneCamera.frameSeat();
    },
    setTablePointer: pointer.setTable,
    dress: den.dress,
    addObject(object) {
      scene.add(object);
      // Otherwise it would stand at the room's centre for clicks until the next frame is drawn.
      object.updateMatrixWorld();
    },
    // Only takes it out of the scene. Its geometry and materials are still there for whoever added
    // it to free.
    removeObject: (object) => void scene.remove(object),
    setNamedVisible(name, visible) {
      if (visible) hiddenNames.delete(name);
      else hiddenNames.add(name);
      const object = scene.getObjectByName(name);
      if (object) object.visible = visible;
    },
    project: (x, y, z) => project(camera, canvas, x, y, z),
    setInputEnabled(on) {
      state.inputEnabled = on;
      // Switching input back on must not hand the camera to the person while it is moving or held
      // on the screen.
      controls.enabled = on && !sceneCamera.moving && !state.screenFocus;
      if (on) return;
      // The release of a held key may go to what lies over the room, so the key would seem pressed
      // and the person would walk on.
      state.keys.clear();
      state.cursorFreed = false;
      mouse.release();
    },
    focus() {
      if (state.inputEnabled) canvas.focus({ preventScroll: true });
    },
    resumeMouseLook: mouse.resume,

    dispose() {
      if (state.disposed) return;
      // Set before anything is freed, because loads that finish later look at it.
      state.disposed = true;
      cancelAnimationFrame(frame);
      resizing.disconnect();
      // Has to come before the context is given up below, or that loss would be announced as
      // stopped rendering.
      listening.abort();
      freeGraphics(scene);
      stopKeys();
      pointer.dispose();
      mouse.dispose();
      controls.dispose();
      picture.dispose();
      feeds.dispose();
      pulses.dispose();
      dots.dispose();
      avatars.dispose();
      // The obstacles are not kept in this scene's state, so they would otherwise outlast the
      // room.
      setPetObstacles([]);
      room?.dispose();
      den.drawn();
      tv.dispose();
      sounds.dispose();
      sun.shadow.dispose();
      renderer.dispose();
      renderer.forceContextLoss();
      canvas.remove();
    },
  };
}
