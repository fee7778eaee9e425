#include "engine/Window.h"

#include <SDL.h>
#include <SDL_opengl.h>
#include <dlfcn.h>
#include <malloc.h>

#include <csignal>
#include <filesystem>
#include <thread>

#include "engine/base/Log.h"
#include "engine/base/Store.h"
#include "engine/base/Time.h"
#include "engine/device/Device.h"
#include "engine/device/NextStart.h"
#include "engine/drawing/Camera.h"
#include "engine/drawing/Drawing.h"
#include "engine/drawing/Picture.h"
#include "engine/drawing/ScreenPainter.h"
#include "engine/interface/Pointer.h"
#include "engine/scene/World.h"

namespace engine {
namespace {

constexpr int64_t kNone = -1, kMouse = -2;
constexpr const char* kFullScreen = "FullScreen";  // a stored value: 1 after F11

Key KeyOf(SDL_Keycode code) {
  auto counted = [&](SDL_Keycode first, Key key) {
    return static_cast<Key>(static_cast<int>(key) + code - first);
  };
  if (code >= SDLK_a && code <= SDLK_z) return counted(SDLK_a, Key::A);
  if (code >= SDLK_0 && code <= SDLK_9) return counted(SDLK_0, Key::Num0);
  switch (code) {
    case SDLK_ESCAPE:
    case SDLK_AC_BACK:
      return Key::Escape;
    case SDLK_SPACE:
      return Key::Space;
    case SDLK_RETURN:
    case SDLK_KP_ENTER:
      return Key::Enter;
    case SDLK_BACKSPACE:
      return Key::Backspace;
    case SDLK_LEFT:
      return Key::Left;
    case SDLK_RIGHT:
      return Key::Right;
    case SDLK_UP:
      return Key::Up;
    case SDLK_DOWN:
      return Key::Down;
    default:
      return Key::None;
  }
}

// Whether the processor plays the graphics card, as on a machine that has none.
bool DrawnByProcessor() {
  using GetString = const GLubyte*(APIENTRY*)(GLenum);
  const auto get = reinterpret_cast<GetString>(SDL_GL_GetProcAddress("glGetString"));
  const auto* name = get ? reinterpret_cast<const char*>(get(GL_RENDERER)) : nullptr;
  return name && std::string_view(name).find("llvmpipe") != std::string_view::npos;
}

// Answers without opening anything, which would take as long as all the rest of the start.
bool MayHaveGraphicsCard() {
  return std::ranges::any_of(std::array{"/dev/dri", "/dev/nvidia0", "/dev/dxg"},
                             [](const char* device) { return std::filesystem::exists(device); });
}

// Large pictures come and go, and else the program would keep the memory of those that are gone.
// What each frame takes and gives back is smaller, and stays at hand: to ask for it anew would take
// as long as to draw it.
void GiveMemoryBack() {
  constexpr int kLarge = 8 << 20, kAtHand = 40 << 20;
  mallopt(M_MMAP_THRESHOLD, kLarge);
  mallopt(M_TRIM_THRESHOLD, kAtHand);
}

// Plain drawing starts sooner than an imitated card, is faster and takes a third of the memory. The
// same names in the environment overrule this.
void DrawPlainly() {
  SDL_SetHint(SDL_HINT_RENDER_DRIVER, "software");
  SDL_SetHint(SDL_HINT_FRAMEBUFFER_ACCELERATION, "0");
  mallopt(M_ARENA_MAX, 1);  // what another thread has drawn goes where the next picture finds room
}

// A terminal that is closed ends the game which was started from it in order, as a request does.
void EndWithTerminal() {
  if (std::signal(SIGHUP, [](int) { std::raise(SIGTERM); }) == SIG_IGN) {
    std::signal(SIGHUP, SIG_IGN);  // it was told to outlive the terminal
  }
}

// Where somebody logs out, the display goes first, and its library ends the program at once.
void EndWithDisplay() {
  using Handler = int (*)(void*);
  void* library = dlopen("libX11.so.6", RTLD_LAZY | RTLD_NOLOAD);  // none under another display
  if (!library) return;
  const auto listen = reinterpret_cast<Handler (*)(Handler)>(dlsym(library, "XSetIOErrorHandler"));
  if (!listen) return;
  listen([](void*) {
    Program::SetHeadless(true);  // nothing can be told to the display any more
    Program::Finish();
    return 0;
  });
  // Drawn to just as it goes, it answers with this signal, which would end the program unheard.
  std::signal(SIGPIPE, [](int) {});
}

}  // namespace

Window::Window() = default;

Window::~Window() {
  Drawing::Get().SetWindow(nullptr);
  _painter.reset();
  if (_renderer) SDL_DestroyRenderer(_renderer);
  if (_window) SDL_DestroyWindow(_window);
  SDL_QuitSubSystem(SDL_INIT_VIDEO);
}

bool Window::Open(int width, int height, bool fill) {
  GiveMemoryBack();
  SDL_SetHint(SDL_HINT_TOUCH_MOUSE_EVENTS, "0");
  SDL_SetHint(SDL_HINT_MOUSE_TOUCH_EVENTS, "0");
  SDL_SetHint(SDL_HINT_MOUSE_FOCUS_CLICKTHROUGH, "1");
  SDL_SetHint(SDL_HINT_VIDEO_HIGHDPI_DISABLED, "0");
  bool card = MayHaveGraphicsCard();
  if (!card) DrawPlainly();
  if (SDL_InitSubSystem(SDL_INIT_VIDEO) != 0) return false;
  // Where there is no display, the library may fall back to one that nobody sees.
  const std::string_view driver = SDL_GetCurrentVideoDriver();
  if (!SDL_getenv("SDL_VIDEODRIVER") && (driver == "offscreen" || driver == "dummy")) return false;

  Uint32 flags = SDL_WINDOW_RESIZABLE | SDL_WINDOW_ALLOW_HIGHDPI;
  fill |= Store::GetInt(kFullScreen) == 1;
  if (fill) flags |= SDL_WINDOW_FULLSCREEN_DESKTOP;
  SDL_Rect room{0, 0, 1920, 1080};
  SDL_GetDisplayUsableBounds(0, &room);
  if (width == 0) {
    width = std::max(1280, room.w * 2 / 3);
    height = std::max(720, room.h * 2 / 3);
    // Else its own frame would hardly fit.
    _maximised = width > room.w * 9 / 10 || height > room.h * 9 / 10;
    if (_maximised && !fill && driver != "wayland") flags |= SDL_WINDOW_MAXIMIZED;
  }
  width = std::min(width, room.w);
  height = std::min(height, room.h);
  // Where nothing manages windows, it would keep its size.
  if (SDL_Rect screen; fill && SDL_GetDisplayBounds(0, &screen) == 0) {
    _later = {std::exchange(width, screen.w), std::exchange(height, screen.h)};
  }

  // With several samples for a pixel, the edges of turned pictures are smooth. A graphics card that
  // turns out to be played by the processor would keep it busy for nothing else.
  for (const int samples : {4, 0, 0}) {
    if (samples > 0 && !card) continue;
    SDL_GL_SetAttribute(SDL_GL_MULTISAMPLEBUFFERS, samples > 0);
    SDL_GL_SetAttribute(SDL_GL_MULTISAMPLESAMPLES, samples);
    _window =
        SDL_CreateWindow("", SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED, width, height, flags);
    if (!_window) continue;
    _renderer =
        SDL_CreateRenderer(_window, -1, SDL_RENDERER_ACCELERATED | SDL_RENDERER_PRESENTVSYNC);
    if (!_renderer && samples == 0) _renderer = SDL_CreateRenderer(_window, -1, 0);
    // Under Wayland, an SDL 2 that stands on SDL 3, as in Debian 14, can't draw plainly.
    if (!_renderer) SDL_ResetHint(SDL_HINT_RENDER_DRIVER);
    if (_renderer && (!card || !DrawnByProcessor())) break;
    if (_renderer) {
      card = false;
      DrawPlainly();
      SDL_DestroyRenderer(std::exchange(_renderer, nullptr));
    }
    SDL_DestroyWindow(_window);
    _window = nullptr;
  }
  if (!_renderer) {
    LogError("No window: ", SDL_GetError());
    return false;
  }
  if (SDL_RendererInfo info; SDL_GetRendererInfo(_renderer, &info) == 0) {
    Log("The window is drawn by ", info.name);
  }
  SDL_SetWindowMinimumSize(_window, 320, 180);
  // Under Wayland a window that is large from the start would still be drawn at its own size once,
  // which ends the program. And an SDL 2 that stands on SDL 3 may have forgotten that it is to be.
  if (_maximised && !fill && !(SDL_GetWindowFlags(_window) & SDL_WINDOW_MAXIMIZED)) {
    SDL_RenderPresent(_renderer);
    SDL_MaximizeWindow(_window);
  }
  _painter = std::make_unique<ScreenPainter>(_renderer, 1.0f);
  Drawing::Get().SetWindow(_painter.get());
  Program::SetHeadless(false);
  Time::FollowDevice();
  Fingers::ForgiveGaps(0.12f);
  MeasureSize();
  EndWithTerminal();
  EndWithDisplay();
  return true;
}

void Window::SetTitle(const std::string& title) { SDL_SetWindowTitle(_window, title.c_str()); }

void Window::SetIcon(std::string_view picture) {
  constexpr float kSize = 128;  // pixels
  const auto icon = Picture::Load(picture);
  if (!icon) return;
  Pixels pixels = icon->Render(kSize / icon->size().x);
  SDL_Surface* surface =
      SDL_CreateRGBSurfaceWithFormatFrom(pixels.bytes.data(), pixels.width, pixels.height, 32,
                                         4 * pixels.width, SDL_PIXELFORMAT_RGBA32);
  SDL_SetWindowIcon(_window, surface);
  SDL_FreeSurface(surface);
}

void Window::FillScreen(bool fill) {
  const bool wayland = std::string_view(SDL_GetCurrentVideoDriver()) == "wayland";
  if (fill) {
    SDL_Rect room{};
    int width = 0, height = 0;
    SDL_GetDisplayUsableBounds(SDL_GetWindowDisplayIndex(_window), &room);
    SDL_GetWindowSize(_window, &width, &height);
    // Under X11 the flag is lost once the window has been minimised.
    _maximised = SDL_GetWindowFlags(_window) & SDL_WINDOW_MAXIMIZED;
    _maximised |= !wayland && width == room.w && height > room.h * 9 / 10;
  }
  // Under Wayland, to be maximised as soon as it no longer fills the screen would end the program.
  if (fill && _maximised && wayland) SDL_RestoreWindow(_window);
  SDL_SetWindowFullscreen(_window, fill ? SDL_WINDOW_FULLSCREEN_DESKTOP : 0);
  if (const Vec2 size = fill ? Vec2(0) : std::exchange(_later, Vec2(0)); size != Vec2(0)) {
    SDL_SetWindowSize(_window, static_cast<int>(size.x), static_cast<int>(size.y));
    SDL_SetWindowPosition(_window, SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED);
  }
  if (!fill && _maximised) SDL_MaximizeWindow(_window);
  Store::SetInt(kFullScreen, fill ? 1 : 0);
  Store::Save();
}

void Window::ComeToTheFront() {
  SDL_ShowWindow(_window);
  if (SDL_GetWindowFlags(_window) & SDL_WINDOW_MINIMIZED) SDL_RestoreWindow(_window);
  SDL_RaiseWindow(_window);
}

void Window::Run(float seconds, float restAfter) {
  // Some 60 pictures a second, also where the display is faster or doesn't keep the pace: more
  // would only drain the battery.
  constexpr double kShortestFrame = 1 / 62.0;
  const auto perSecond = static_cast<double>(SDL_GetPerformanceFrequency());
  auto now = [&] { return static_cast<double>(SDL_GetPerformanceCounter()) / perSecond; };
  const double begin = now();
  _touched = SDL_GetTicks64();
  for (double last = begin; !Program::Quitting() && (seconds <= 0 || last - begin < seconds);) {
    SDL_Event event;
    // In the background the game stands still and costs nothing.
    if (_paused && SDL_WaitEventTimeout(&event, 200)) Read(event);
    while (SDL_PollEvent(&event)) Read(event);
    if (NextStart::Heard()) ComeToTheFront();
    const double start = now(), step = start - last;
    last = start;
    if (_paused) continue;

    Frame(static_cast<float>(step));

    const double left = kShortestFrame - (now() - start);
    if (left > 0) std::this_thread::sleep_for(std::chrono::duration<double>(left));
    // Behind another window, or left alone, a quarter of them is enough, until something happens.
    const bool held = std::ranges::any_of(_pointers, [](int64_t each) { return each != kNone; });
    if (held) _touched = SDL_GetTicks64();
    const auto untouched = static_cast<float>(SDL_GetTicks64() - _touched) / 1000;
    if (!_focused || untouched > restAfter) {
      SDL_WaitEventTimeout(nullptr, static_cast<int>(3000 * kShortestFrame));
    }
  }
  Program::Finish();
}

void Window::Frame(float step) {
  MeasureSize();  // the library may know a new one whose event is still to be read
  if (SDL_GetTicks64() < _wholeUntil) _painter->DrawAllAnew();
  _painter->BeginFrame();
  World::Get().Frame(step);
  _painter->EndFrame();
}

void Window::MeasureSize() {
  int width = 0, height = 0;
  if (SDL_GetRendererOutputSize(_renderer, &width, &height) != 0) return;
  const Vec2 size(width, height);
  if (std::exchange(_size, size) != size) _painter->DrawAllAnew();
  _beside = (std::max(0, width - height * 12 / 5) + 1) / 2;
  _above = (std::max(0, height - width * 3 / 4) + 1) / 2;
  const SDL_Rect view{_beside, _above, width - 2 * _beside, height - 2 * _above};
  SDL_RenderSetViewport(_renderer, &view);
  Screen::SetSize(view.w, view.h);
}

Vec2 Window::ToScreen(float x, float y) const {
  return Vec2(x, 1 - y) * _size - Vec2(_beside, _above);
}

int Window::FingerOf(int64_t pointer, bool pressed) {
  auto at = std::find(_pointers.begin(), _pointers.end(), pointer);
  if (at == _pointers.end() && pressed) {
    at = std::find(_pointers.begin(), _pointers.end(), kNone);
    if (at == _pointers.end()) at = _pointers.insert(at, kNone);
    *at = pointer;
  }
  return at == _pointers.end() ? -1 : static_cast<int>(at - _pointers.begin());
}

void Window::LiftAll() {
  for (size_t i = 0; i < _pointers.size(); ++i) {
    if (std::exchange(_pointers[i], kNone) != kNone) Fingers::Lift(static_cast<int>(i));
  }
}

void Window::Read(const SDL_Event& event) {
  auto press = [&](int64_t pointer, Vec2 at) {
    if (!Box{Vec2(0), Screen::Size()}.Contains(at)) return;
    Fingers::Press(FingerOf(pointer, true), at, pointer == kMouse);
  };
  auto move = [&](int64_t pointer, Vec2 at) {
    if (const int finger = FingerOf(pointer, false); finger >= 0) Fingers::MoveTo(finger, at);
  };
  auto lift = [&](int64_t pointer) {
    const int finger = FingerOf(pointer, false);
    if (finger < 0) return;
    _pointers[static_cast<size_t>(finger)] = kNone;
    Fingers::Lift(finger);
  };
  auto mouse = [&](int x, int y) {
    int width = 1, height = 1;
    SDL_GetWindowSize(_window, &width, &height);
    return ToScreen(static_cast<float>(x) / static_cast<float>(width),
                    static_cast<float>(y) / static_cast<float>(height));
  };
  auto pause = [&](bool paused) {
    _paused = paused;
    if (paused) LiftAll();
    Program::SetPaused(paused);
    // Out of sight, the game keeps nobody's screen on.
    paused ? SDL_EnableScreenSaver() : Device::SetSleepTimeout(Device::SleepTimeout());
  };

  if (event.type >= SDL_KEYDOWN && event.type <= SDL_FINGERMOTION) _touched = SDL_GetTicks64();
  switch (event.type) {
    case SDL_QUIT:
      return Program::Quit();
    case SDL_MOUSEBUTTONDOWN:
      if (std::exchange(_buttons, _buttons | SDL_BUTTON(event.button.button)) != 0) return;
      return press(kMouse, mouse(event.button.x, event.button.y));
    case SDL_MOUSEMOTION:
      return move(kMouse, mouse(event.motion.x, event.motion.y));
    case SDL_MOUSEBUTTONUP:
      _buttons &= ~SDL_BUTTON(event.button.button);
      if (_buttons == 0) lift(kMouse);
      return;
    case SDL_FINGERDOWN:
      return press(event.tfinger.fingerId, ToScreen(event.tfinger.x, event.tfinger.y));
    case SDL_FINGERMOTION:
      return move(event.tfinger.fingerId, ToScreen(event.tfinger.x, event.tfinger.y));
    case SDL_FINGERUP:
      return lift(event.tfinger.fingerId);
    case SDL_TEXTINPUT:
      return Keys::Typed()(event.text.text);
    case SDL_KEYDOWN:
      if (event.key.keysym.sym == SDLK_F11 && !event.key.repeat) {
        FillScreen(!(SDL_GetWindowFlags(_window) & SDL_WINDOW_FULLSCREEN_DESKTOP));
      }
      if (!event.key.repeat || event.key.keysym.sym == SDLK_BACKSPACE) {
        Keys::Press(KeyOf(event.key.keysym.sym));
      }
      return;
    case SDL_WINDOWEVENT:
      _painter->DrawAllAnew();
      // A desktop may miss what is drawn while it still gives the window its new size.
      if (event.window.event == SDL_WINDOWEVENT_SIZE_CHANGED) _wholeUntil = SDL_GetTicks64() + 500;
      break;
    default:
      return;
  }
  switch (event.window.event) {
    case SDL_WINDOWEVENT_SIZE_CHANGED:
      return MeasureSize();
    case SDL_WINDOWEVENT_MINIMIZED:
    case SDL_WINDOWEVENT_HIDDEN:
      return pause(true);
    case SDL_WINDOWEVENT_RESTORED:
    case SDL_WINDOWEVENT_SHOWN:
      return pause(false);
    case SDL_WINDOWEVENT_FOCUS_GAINED:
    case SDL_WINDOWEVENT_FOCUS_LOST:
      _focused = event.window.event == SDL_WINDOWEVENT_FOCUS_GAINED;
      _buttons = 0;  // nobody tells of one that is let go elsewhere
      return Program::SetFocused(_focused);
    default:
      return;
  }
}

}  // namespace engine
