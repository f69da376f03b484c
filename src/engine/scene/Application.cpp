/*
 * Runs the program's life from opening the window to closing it, around one process-wide state
 * that the static calls and the application object share. Running loads the start scene and then
 * steps frame by frame until a quit is accepted or the frame limit is reached; the end takes down
 * objects, services and scenes in a fixed order. Signals, system events and game code all ask for
 * the end through Quit, which raises a flag that the loop reads between frames. An exception in
 * one part of a frame is logged and the frame goes on, while one in the start is raised again
 * after everything is taken down.
 */
#include "engine/scene/Application.h"

#include <SDL.h>
#include <csignal>
#include <unistd.h>

#include "engine/base/Container.h"
#include "engine/base/Log.h"
#include "engine/base/tasks/Frame.h"
#include "engine/base/text/Strings.h"
#include "engine/draw/DrawSystem.h"
#include "engine/draw/ScreenShot.h"
#include "engine/outside/CrashNote.h"
#include "engine/scene/EnginePrefs.h"
#include "engine/scene/Files.h"
#include "engine/scene/FrameOrder.h"
#include "engine/scene/Languages.h"
#include "engine/scene/Lifecycle.h"
#include "engine/scene/QualitySettings.h"
#include "engine/scene/SceneLoader.h"
#include "engine/scene/SystemInfo.h"
#include "engine/scene/UserDataFolder.h"
#include "engine/scene/Window.h"
#include "engine/scene/assets/AssetStore.h"

namespace orvanta {

namespace {

using Clock = std::chrono::steady_clock;

struct Program {
    ApplicationOptions Options;
    std::string DataFolder;
    Callback<bool()> QuitGuard, CloseGuard;
    int32_t ExitCode = 0;
    int32_t FrameRate = -1;
    bool IsOpen = false, IsPlaying = false, IsQuitting = false, QuitAsked = false, HadFocus = false;
    Clock::time_point FrameStart;
    std::string Clipboard; // where there is no window system
    std::string OpenedAddress;
};

// Made at first use and never destroyed, so static constructors and exit handlers can still reach
// it.
Program& TheProgram() {
    static Program& program = *new Program;
    return program;
}

std::atomic<bool> wasInterrupted = false;

// A signal can arrive in the middle of anything, so the handler only sets a flag; PollSystem turns
// it into a quit in the next frame.
void OnSignal(int) {
    wasInterrupted = true;
}

// RunAtLoad objects of other files register while statics are constructed, in no fixed order. A
// plain global might not exist yet at that time.
std::vector<void (*)()>& LoadHooks() {
    static std::vector<void (*)()>& hooks = *new std::vector<void (*)()>;
    return hooks;
}

// A part that fails must not take the rest of the frame with it.
template <class Part> void Guarded(Part part) {
    try {
        part();
    } catch (...) {
        Log::Write(std::current_exception());
    }
}

// Code that runs without an application, in tests, leaves nothing behind.
std::string ThrowawayFolder() {
    static const std::string& folder = *new std::string([] {
        std::error_code error;
        const std::string path =
            std::filesystem::temp_directory_path(error).string() + "/orvanta-" + std::to_string(getpid());
        // The handler calls ThrowawayFolder again, which works because it runs at exit, long after
        // the path is set, and the string is never destroyed.
        std::atexit([] {
            std::error_code ignored;
            std::filesystem::remove_all(ThrowawayFolder(), ignored);
        });
        return path;
    }());
    return folder;
}

// Moves waiting tasks on without the polling and drawing of Step. Each phase is guarded by itself,
// so a failure in Update doesn't keep LateUpdate from running.
void RunPhases() {
    for (const FramePhase phase : {FramePhase::Update, FramePhase::AfterUpdate, FramePhase::LateUpdate,
                                   FramePhase::AfterLateUpdate, FramePhase::EndOfFrame})
        Guarded([phase] { Frame::Run(phase); });
}

// The condition is asked before each round, so nothing runs when it is false at the start. The
// limit is checked between rounds only, and a long round can overrun it.
template <class Condition> void RunPhasesWhile(Condition goOn, std::chrono::milliseconds limit) {
    for (const Clock::time_point end = Clock::now() + limit; goOn() && Clock::now() < end;) {
        Time::Advance();
        RunPhases();
        std::this_thread::sleep_for(std::chrono::milliseconds(2));
    }
}

// The system may stop the process right after this returns, so what the pause handlers sent gets a second to leave.
void GoToBackground() {
    Application::Pause(true);
    RunPhasesWhile([] { return true; }, std::chrono::seconds(1));
}

void Handle(const SDL_Event& event) {
    switch (event.type) {
    // The system's wish goes straight to Quit and asks the quit guard alone, while the window's
    // button goes through CloseWindow and asks the close guard first.
    case SDL_QUIT:
        return Application::Quit();
    case SDL_APP_LOWMEMORY:
        return Application::LowMemory();
    case SDL_APP_WILLENTERBACKGROUND:
        return GoToBackground();
    case SDL_APP_DIDENTERFOREGROUND:
        return Application::Pause(false);
    // A phone hands over the address that opened the program like this.
    case SDL_DROPFILE: {
        // SDL leaves the string to the receiver, so it is copied and then freed. A plain file path
        // has no "://" and is ignored.
        const std::string address = event.drop.file ? event.drop.file : "";
        SDL_free(event.drop.file);
        if (address.find("://") != std::string::npos) Application::Open(address);
        return;
    }
    // Unlike the cases above, window events are also passed on to the listeners of SystemEvent.
    case SDL_WINDOWEVENT:
        if (event.window.event == SDL_WINDOWEVENT_FOCUS_GAINED) Application::Focus(true);
        if (event.window.event == SDL_WINDOWEVENT_FOCUS_LOST) Application::Focus(false);
        if (event.window.event == SDL_WINDOWEVENT_CLOSE) Application::CloseWindow();
        break;
    default:
        break;
    }
    Application::SystemEvent(event);
}

void PollSystem() {
    // Reading the flag clears it: one signal makes one request, and after a refusal by the guard
    // another signal can ask again.
    if (wasInterrupted.exchange(false)) Application::Quit();
    // Each event is guarded by itself, so a failing listener doesn't cost the events behind it in
    // the queue.
    if (Application::NativeWindow())
        for (SDL_Event event; SDL_PollEvent(&event);) Guarded([&event] { Handle(event); });
    Guarded([] { Window::Poll(); });
}

// The slower of the two limits holds. The display itself waits in Present; this covers drivers that don't.
void WaitForNextFrame() {
    Program& program = TheProgram();
    double seconds = program.FrameRate > 0 ? 1.0 / program.FrameRate : 0;
    if (Application::NativeWindow() && QualitySettings::VSyncCount > 0) {
        const int32_t refreshRate = Screen::CurrentResolution().RefreshRate;
        // With a frame rate of 30 and one sync at 60 Hz the limits are 33.3 and 15.8 ms, and 33.3
        // holds. The factor 0.95 ends this sleep a little before the display's own 16.7 ms are
        // over. An unknown refresh rate counts as 60.
        seconds = std::max(seconds, 0.95 * QualitySettings::VSyncCount / (refreshRate > 0 ? refreshRate : 60));
    }
    // Counted from the planned start of the frame, so the frame's own work is part of the interval
    // and small oversleeps don't add up. Waking 1 ms late keeps the plan; after a frame 50 ms late
    // the next start is set to 2 ms ago.
    const Clock::time_point next =
        program.FrameStart + std::chrono::duration_cast<Clock::duration>(std::chrono::duration<double>(seconds));
    if (seconds > 0) std::this_thread::sleep_until(next);
    // A late frame doesn't make the next ones hurry.
    program.FrameStart = std::max(next, Clock::now() - std::chrono::milliseconds(2));
}

void Begin() {
    TheProgram().IsPlaying = true;
    // Exchanging empties the list, so a second application in the same process doesn't run the
    // same hooks again.
    for (void (*hook)() : std::exchange(LoadHooks(), {})) Guarded(hook);
}

// Components reach their services to the last, and services that are components still have their memory. Loads arrive
// while the services take their leave: what is made of them has its services too, and ends before they go.
void End() {
    Program& program = TheProgram();
    program.IsQuitting = true;
    Lifecycle::TellQuit();
    Lifecycle::EndAll();
    const std::vector<Ref<Scene>> scenes = Lifecycle::LoadedScenes();
    // All containers begin to end before any is waited for, so slow services share the five
    // seconds. One that fails at once is logged and the others still end.
    std::vector<Task<>> ends;
    for (const Ref<Scene>& scene : scenes)
        if (Container* container = Lifecycle::ContainerOf(*scene).get())
            Guarded([&] { ends.push_back(container->Dispose()); });
    const Task<> all = WhenAll(std::move(ends));
    // Services that wait for a frame while ending need frames to go on, so the phases keep running
    // here.
    RunPhasesWhile([&] { return all.IsPending(); }, std::chrono::seconds(5));
    if (all.IsPending()) Log::Write(LogKind::Warning, nullptr, "some services did not end in time");
    Lifecycle::EndAll();
    // What still waits must not wake without its services.
    Frame::Shutdown();
    // Containers go after the objects and the waiting work, both of which may hold plain pointers
    // to services.
    for (const Ref<Scene>& scene : scenes) Lifecycle::ContainerOf(*scene).reset();
    Lifecycle::ForgetScenes();
    // Saved this late so that what objects and services store while they end is kept.
    Guarded([] { EnginePrefs::Save(); });
    // The steps since the first shutdown may have left new work behind.
    Frame::Shutdown();
    program.IsPlaying = false;
}

} // namespace

Application::Application(ApplicationOptions options) {
    Program& program = TheProgram();
    if (program.IsOpen) throw InvalidOperationError("there is an application already");
    std::string data = DataFolderFor(options.DataFolder);
    if (!options.ContentFolder.empty()) AssetStore::SetFolder(options.ContentFolder);
    const bool isHeadless = options.Headless || options.SkipDrawing;
    options.Headless = isHeadless;
    // SDL would otherwise take SIGINT and SIGTERM for itself. Hints like this must be set before
    // the window is opened.
    SDL_SetHint(SDL_HINT_NO_SIGNAL_HANDLERS, "1");
    // Otherwise the closed window and the system's own wish would look the same.
    SDL_SetHint(SDL_HINT_QUIT_ON_LAST_WINDOW_CLOSE, "0");
    Window::Open(options);
    // Replaces the whole state, but only after the steps above have succeeded; an exception there
    // leaves IsOpen false. Guards and a frame rate set before construction are lost, so set them
    // afterwards.
    program = Program{std::move(options), std::move(data)};
    program.IsOpen = true;
    CrashNote::WriteTo(DataFolder() + "/crash.txt");
    Files::DeleteLeftovers(DataFolder());
    program.FrameStart = Clock::now();
    Guarded([] { DrawSystem::Start(Window::Native()); });
    // The failed start of drawing was only logged. With a window it is fatal, while a headless run
    // goes on without a device.
    if (Window::Native() && !DrawSystem::IsDeviceOn()) throw Window::NoDevice();
}

Application::~Application() {
    // Run has already ended by itself; this serves callers that drive the frames with Step.
    if (IsPlaying()) End();
    Guarded([] { DrawSystem::Stop(); });
    Window::Close();
    // Clears IsOpen, so another application can be made in this process.
    TheProgram() = Program();
}

int32_t Application::Run(std::string startScene) {
    Program& program = TheProgram();
    // The former handlers come back only after End, so a signal during the teardown sets the flag
    // and doesn't kill the process halfway.
    const auto formerInterrupt = std::signal(SIGINT, &OnSignal), formerTerminate = std::signal(SIGTERM, &OnSignal);
    std::exception_ptr failure;
    Begin();
    try {
        if (!startScene.empty()) {
            // Read before the scene is opened, so a missing file raises before there is a scene.
            // The scene is active before it is filled and woken, so code that runs then finds it
            // as the active one.
            SceneLoader::Source source = SceneLoader::ReadNow(startScene);
            const Ref<Scene> scene = SceneLoader::Open(startScene);
            Lifecycle::SetActiveScene(scene.get());
            SceneLoader::Fill(*scene, std::move(source));
            SceneLoader::Wake(*scene);
        }
        const int32_t limit = program.Options.FrameLimit;
        // A limit of 3 plays frames 0, 1 and 2. A quit accepted while the scene wakes ends the run
        // without a frame.
        for (int32_t frame = 0; !program.QuitAsked && (limit == 0 || frame < limit); ++frame) Step();
        if (!program.Options.ShotFile.empty()) SaveScreenShot(program.Options.ShotFile);
    } catch (...) {
        failure = std::current_exception();
        Log::Write(failure);
    }
    // Runs after a failed start too, so services that had already begun are still ended.
    End();
    std::signal(SIGINT, formerInterrupt);
    std::signal(SIGTERM, formerTerminate);
    if (failure) std::rethrow_exception(failure); // The log may be silent, and the player must learn it.
    return program.ExitCode;
}

void Application::Step() {
    if (!IsPlaying()) Begin();
    const bool isDrawing = !TheProgram().Options.SkipDrawing;

    Time::Advance();
    PollSystem();
    FrameOrder::Play(isDrawing, &Guarded<FrameOrder::Part>);
    if (isDrawing) Guarded(&DrawSystem::Present);
    WaitForNextFrame();
}

bool Application::IsPlaying() {
    return TheProgram().IsPlaying;
}

bool Application::IsQuitting() {
    return TheProgram().IsQuitting;
}

// A refused quit leaves its code behind: Quit(3) refused and then Quit() accepted ends with 3.
// After acceptance further calls do nothing, whatever their code.
void Application::Quit(int32_t exitCode) {
    Program& program = TheProgram();
    if (program.QuitAsked) return;
    // The guard may ask for the end anew, and knows no code.
    if (exitCode != 0) program.ExitCode = exitCode;
    // A copy, so the guard may replace itself through SetQuitGuard while it runs.
    const Callback<bool()> guard = program.QuitGuard;
    if (guard && !guard()) return;
    program.QuitAsked = true;
}

void Application::SetQuitGuard(Callback<bool()> guard) {
    TheProgram().QuitGuard = std::move(guard);
}

void Application::SetCloseGuard(Callback<bool()> guard) {
    TheProgram().CloseGuard = std::move(guard);
}

void Application::CloseWindow() {
    const Callback<bool()> guard = TheProgram().CloseGuard;
    // Both guards have a say: Quit asks its own after this one has agreed.
    if (!guard || guard()) Quit();
}

void Application::Kill() {
    // Skips the exit handlers as well, so a throwaway folder stays behind.
    _exit(1);
}

void Application::Pause(bool paused) {
    // Handlers are told first, so that what they store is part of the save.
    Lifecycle::TellPause(paused);
    if (paused) Guarded([] { EnginePrefs::Save(); });
}

void Application::Focus(bool hasFocus) {
    Program& program = TheProgram();
    // A window that never had the focus did not lose it: an automatic run would fall to the frame rate of a hidden one.
    if (!hasFocus && !program.HadFocus) return;
    program.HadFocus = true;
    Lifecycle::TellFocus(hasFocus);
}

PlayerKind Application::Player() {
    return TheProgram().Options.Player;
}

bool Application::IsMobile() {
    const PlayerKind player = Player();
    return player == PlayerKind::Android || player == PlayerKind::IPhone || player == PlayerKind::TvOS;
}

std::string Application::SystemLanguage() {
    const std::string& set = TheProgram().Options.Language;
    return LanguageNamed(set.empty() ? DeviceLocale() : set);
}

std::string Application::EngineVersion() {
    return ORVANTA_VERSION;
}

std::string Application::Identifier() {
    return "org.orvanta.client";
}

std::string Application::DataFolder() {
    const std::string& folder = TheProgram().DataFolder;
    // The stored folder is empty before the first application and after its end.
    return folder.empty() ? ThrowawayFolder() : folder;
}

std::string Application::InstallFolder() {
    std::error_code error;
    // With an error code a failed read gives an empty path and raises nothing, so the result is
    // then "".
    return std::filesystem::read_symlink("/proc/self/exe", error).parent_path().string();
}

std::string Application::StreamingFolder() {
    return AssetStore::Folder();
}

void Application::Open(std::string_view address) {
    // Stored before the event is raised, so listeners that ask LaunchAddress get the new one.
    TheProgram().Options.LaunchAddress = address;
    Opened(address);
}

const std::string& Application::LaunchAddress() {
    return TheProgram().Options.LaunchAddress;
}

bool Application::IsReachable() {
    if (const Value* set = SystemInfo::Overrides().Find("IsReachable")) return set->ToBool();
    // The device's own loop counts, as a server may run here.
    return !SystemInfo::NetworkAddresses().empty();
}

int32_t Application::TargetFrameRate() {
    return TheProgram().FrameRate;
}

void Application::SetTargetFrameRate(int32_t framesPerSecond) {
    TheProgram().FrameRate = framesPerSecond;
}

bool Application::OpenAddress(std::string_view address) {
    // Addresses come from configuration, messages and other players.
    static constexpr std::array schemes{"http://",       "https://", "market://", "itms-apps://", "ms-windows-store://",
                                        "macappstore://"};
    const std::string start = Strings::Lower(address.substr(0, 24));
    const bool isAllowed =
        std::any_of(schemes.begin(), schemes.end(), [&](const char* scheme) { return start.starts_with(scheme); });
    // A null character would end the C string early, and something other than the given address
    // would be opened.
    if (!isAllowed || address.find('\0') != std::string_view::npos) {
        Log::Write(LogKind::Warning, nullptr, "an address of this kind is not opened");
        return false;
    }
    std::string& opened = TheProgram().OpenedAddress = address;
    // The address is one argument, and no shell reads it.
    if (NativeWindow()) return SDL_OpenURL(opened.c_str()) == 0;
    // The search starts behind "://", so the slashes of the scheme don't count as the start of the
    // path.
    const size_t path = opened.find_first_of("/?#", opened.find("://") + 3); // What follows may hold a key.
    Log::Write(LogKind::Log, nullptr, "there is no browser without a window; asked for {0}", opened.substr(0, path));
    return false;
}

const std::string& Application::LastOpenedAddress() {
    return TheProgram().OpenedAddress;
}

Task<std::string> Application::ClipboardText() {
    if (!NativeWindow()) return Task<std::string>::Done(TheProgram().Clipboard);
    char* text = SDL_GetClipboardText();
    // SDL's text must go back through SDL_free, so it is copied first; null becomes "".
    std::string copy = text ? text : "";
    SDL_free(text);
    return Task<std::string>::Done(std::move(copy));
}

void Application::SetClipboardText(std::string_view text) {
    if (NativeWindow())
        SDL_SetClipboardText(std::string(text).c_str());
    else
        TheProgram().Clipboard = text;
}

SDL_Window* Application::NativeWindow() {
    return Window::Native();
}

RunAtLoad::RunAtLoad(void (*function)()) {
    LoadHooks().push_back(function);
}

} // namespace orvanta
