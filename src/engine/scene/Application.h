#pragma once

#include "engine/base/Callback.h"
#include "engine/base/Event.h"
#include "engine/base/tasks/Task.h"
#include "engine/scene/Fwd.h"

struct SDL_Window;
union SDL_Event;

namespace orvanta {

// Tells what the program runs in, apart from the game's own platform code.
enum class PlayerKind : int32_t {
    LinuxPlayer,
    WindowsPlayer,
    MacPlayer,
    Android,
    IPhone,
    TvOS,
    Web,
    StoreX86,
    StoreX64,
    StoreArm,
    WindowsEditor,
    MacEditor
};
BOOST_DESCRIBE_ENUM(PlayerKind, LinuxPlayer, WindowsPlayer, MacPlayer, Android, IPhone, TvOS, Web, StoreX86, StoreX64,
                    StoreArm, WindowsEditor, MacEditor)

// These come from the command line, or from a test.
struct ApplicationOptions {
    PlayerKind Player = PlayerKind::LinuxPlayer;
    // There is no window and no sound, and the drawing device is off.
    bool Headless = false;
    // The replay checker sets it, and goes without layout and culling, too.
    bool SkipDrawing = false;
    int32_t Width = 1280, Height = 720;
    // An empty path stands for the user's own folder.
    std::string DataFolder;
    // An empty path stands for the folder beside the program.
    std::string ContentFolder;
    std::string LaunchAddress;
    // An empty text stands for the system's language.
    std::string Language;
    // Takes the last frame as PNG, and "" is no file.
    std::string ShotFile;
    // The program ends by itself after so many frames, and never at 0.
    int32_t FrameLimit = 0;
};

class Application {
public:
    explicit Application(ApplicationOptions options);
    ~Application();
    Application(const Application&) = delete;
    // Runs frames until the end, and gives the exit code. It raises what ended the start.
    int32_t Run(std::string startScene);
    void Step();

    static bool IsPlaying();
    // Turns true before the first object is taken down.
    static bool IsQuitting();
    static void Quit(int32_t exitCode = 0);
    // A false refuses the quit.
    static void SetQuitGuard(Callback<bool()> guard);
    // Ends at once, and nothing is run or saved.
    [[noreturn]] static void Kill();
    // Takes what the system reports on a phone, and tests call it.
    static void Pause(bool paused);
    static void Focus(bool hasFocus);
    // Opens an address in the running program, as a link does.
    static void Open(std::string_view address);

    static PlayerKind Player();
    static bool IsMobile();
    // Gives a name such as "English" or "ChineseSimplified", or "Unknown".
    static std::string SystemLanguage();
    static std::string EngineVersion();
    static std::string Identifier();
    // Is writable and outlives the run. The path is absolute, without a slash at its end.
    static std::string DataFolder();
    static std::string InstallFolder();
    // Is read only.
    static std::string StreamingFolder();
    // Gives "" when the program was opened without one.
    static const std::string& LaunchAddress();
    // Any network at all counts.
    static bool IsReachable();

    static int32_t TargetFrameRate();
    // There is no limit at -1.
    static void SetTargetFrameRate(int32_t framesPerSecond);
    // Opens the system's browser, and gives false when there is none.
    static bool OpenAddress(std::string_view address);
    // Holds the address also when there was no browser for it.
    static const std::string& LastOpenedAddress();
    static Task<std::string> ClipboardText();
    static void SetClipboardText(std::string_view text);

    // For draw and ui.
    // Gives none when headless.
    static SDL_Window* NativeWindow();
    // Gives touches, mouse, keys, typing and everything else that is not handled here.
    inline static Event<const SDL_Event&> SystemEvent;

    inline static Event<> LowMemory;
    inline static Event<std::string_view> Opened;
};

// Runs once, after the program is loaded and before the first scene; there is no container yet.
//     static const RunAtLoad hook(&TaskInitLogs::OnRuntimeMethodLoad);
struct RunAtLoad {
    explicit RunAtLoad(void (*function)());
};

} // namespace orvanta
