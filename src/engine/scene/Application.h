#pragma once

#include "engine/base/Callback.h"
#include "engine/base/Event.h"
#include "engine/base/tasks/Task.h"
#include "engine/scene/Fwd.h"

struct SDL_Window;
union SDL_Event;

namespace orvanta {

enum class PlayerKind : int32_t { // what the program runs in; apart from the game's own platform code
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

struct ApplicationOptions { // from the command line, or from a test
    PlayerKind Player = PlayerKind::LinuxPlayer;
    bool Headless = false;    // no window, no sound, the drawing device off
    bool SkipDrawing = false; // the replay checker: not even layout and culling
    int32_t Width = 1280, Height = 720;
    std::string DataFolder;    // "" = the user's own
    std::string ContentFolder; // "" = beside the program
    std::string LaunchAddress;
    std::string Language;   // "" = the system's
    std::string ShotFile;   // the last frame as PNG; "" = none
    int32_t FrameLimit = 0; // ends by itself after so many; 0 = never
};

class Application { // one at a time
public:
    explicit Application(ApplicationOptions options);
    ~Application();
    Application(const Application&) = delete;
    int32_t Run(std::string startScene); // frames until the end; the exit code. Raises what ended the start
    void Step();                         // one frame

    static bool IsPlaying();
    static bool IsQuitting(); // true before the first object is taken down
    static void Quit(int32_t exitCode = 0);
    static void SetQuitGuard(Callback<bool()> guard);  // false refuses the quit
    static void CloseWindow();                         // what its button does: the player can be asked
    static void SetCloseGuard(Callback<bool()> guard); // false keeps the window; the system's wish passes it by
    [[noreturn]] static void Kill();                   // at once; nothing is run or saved
    static void Pause(bool paused);                    // what the system reports on a phone; tests call it
    static void Focus(bool hasFocus);
    static void Open(std::string_view address); // the running program, as a link does

    static PlayerKind Player();
    static bool IsMobile();
    static std::string SystemLanguage(); // "English", "ChineseSimplified" ... "Unknown"
    static std::string EngineVersion();
    static std::string Identifier();
    static std::string DataFolder(); // writable, outlives the run; absolute, no slash at its end
    static std::string InstallFolder();
    static std::string StreamingFolder();      // read only
    static const std::string& LaunchAddress(); // "" when opened without one
    static bool IsReachable();                 // any network at all

    static int32_t TargetFrameRate();
    static void SetTargetFrameRate(int32_t framesPerSecond); // -1 = no limit
    static bool OpenAddress(std::string_view address);       // in the system's browser; false: there is none
    static const std::string& LastOpenedAddress();           // also when there was no browser for it
    static Task<std::string> ClipboardText();
    static void SetClipboardText(std::string_view text);

    // For draw and ui.
    static SDL_Window* NativeWindow();                 // none when headless
    inline static Event<const SDL_Event&> SystemEvent; // touches, mouse, keys, typing: everything not handled here

    inline static Event<> LowMemory;
    inline static Event<std::string_view> Opened; // the running program was opened by an address
};

// Runs once, after the program is loaded and before the first scene; there is no container yet.
//     static const RunAtLoad hook(&TaskInitLogs::OnRuntimeMethodLoad);
struct RunAtLoad {
    explicit RunAtLoad(void (*function)());
};

} // namespace orvanta
