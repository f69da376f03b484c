/*
 * Turns the command line into a Start and acts on it: it prints the help, reports a mistake,
 * serves as a practice server, or runs the game. For the game, the optional journey, the optional
 * practice server and the application are created in this order and destroyed in reverse. The run
 * itself begins only when the practice server is ready and the journey has started. The exit code
 * is 2 for a command line that can't be used and 1 when an exception ends the start or the run.
 */
#include "core/settings/StartSettings.h"
#include "debug/benchmarks/ReplayCheckManagerLaunchOptions.h"
#include "debug/gallery/Gallery.h"
#include "debug/studio/ModelStudio.h"
#include "engine/base/Enums.h"
#include "engine/base/text/Strings.h"
#include "engine/draw/DrawSystem.h"
#include "engine/scene/Application.h"
#include "engine/scene/SystemInfo.h"
#include "engine/scene/UserDataFolder.h"
#include "engine/scene/Window.h"
#include "features/story/ComicsHelper.h"
#include "practice/PracticeProcess.h"
#include "practice/journey/Journey.h"

#include <unistd.h>

namespace {

constexpr const char* usage = R"(Orvanta, the game. Options:
  --headless            no window, no sound, nothing is drawn; needs no display
  --shot FILE           writes the last frame as PNG; without a display the picture is drawn off screen
  --frames NUMBER       ends after so many frames
  --size WIDTHxHEIGHT   of the window
  --scene NAME          where to start
  --data FOLDER         where preferences and caches are kept
  --content FOLDER      what the program shows and plays
  --language NAME       "Russian" or "ru"
  --player KIND         behaves like the build for Android, IPhone, StoreX64 ...
  --practice            plays against a server of its own on this machine
  --new-player          the same, from the beginning
  --situation NAME      plays from this point of the game, in a data folder of its own; see content/situations
  --peer                is that server, for players on this machine
  --for-journeys        the same, and lets journeys command it
  --checker UID         fights recorded battles again for a server that knows it by this id, and then ends
  --gallery NAME        shows one form or widget with made-up data; the arrow keys go on to the next
  --models WHAT         takes pictures of models into the folder of --shots; scripts/models uses it
  --journey FILE        plays by itself what the Lua file says, see content/journeys
  --shots FOLDER        where a journey keeps its pictures
  --speed NUMBER        how fast a journey's clock runs
  --seed NUMBER         of what is random on its screen
  --busy NUMBER         lets the world move by itself while a journey plays, differently for each number
  ADDRESS               opens the program as a link would
)";

// All that the command line asks for. An empty Mistake means that it could be read; of several
// mistakes the last one stays.
struct Start {
    orvanta::ApplicationOptions Options;
    std::string Scene = "Start";
    std::string Situation, Mistake;
    bool IsHelpWanted = false, IsPractice = false, IsNewPlayer = false, IsPeer = false, IsForJourneys = false;
    orvanta::JourneyOptions Journey;
};

// Reads a number above zero. For anything else it notes a mistake and still returns something, 0
// for "abc" and -5 for "-5", which is harmless because main stops at the mistake before using it.
int32_t Whole(const std::string& text, Start& start) {
    const std::optional<int32_t> number = orvanta::Strings::ParseInt(text);
    if (!number || *number <= 0) start.Mistake = "\"" + text + "\" is no usable number";
    return number.value_or(0);
}

// Reads from left to right and goes on after a mistake. When an option is repeated, or two options
// set the same field, as --scene and --gallery do, the later one wins.
Start Read(std::span<char* const> arguments) {
    Start start;
    orvanta::ApplicationOptions& options = start.Options;
    for (size_t i = 0; i < arguments.size(); ++i) {
        const std::string name = arguments[i];
        // Moves i on to the next argument, so that the loop doesn't read the value as an option of
        // its own. Each call takes one more argument, so an option must call it only once.
        const auto value = [&]() -> std::string {
            if (i + 1 < arguments.size()) return arguments[++i];
            start.Mistake = name + " needs a value";
            return {};
        };
        if (name == "--help") {
            start.IsHelpWanted = true;
        } else if (name == "--headless") {
            options.Headless = true;
        } else if (name == "--shot") {
            options.ShotFile = value();
        } else if (name == "--frames") {
            options.FrameLimit = Whole(value(), start);
        } else if (name == "--size") {
            const std::string size = value();
            // Without an "x" find gives npos, which is cut down to the length, so that substr
            // can't throw. "1280x720" has cross 4 and gives "1280" and "720"; "1280" alone leaves
            // an empty height, which Whole notes as a mistake.
            const size_t cross = std::min(size.find('x'), size.size());
            options.Width = Whole(size.substr(0, cross), start);
            options.Height = Whole(size.substr(std::min(cross + 1, size.size())), start);
        } else if (name == "--scene") {
            start.Scene = value();
        } else if (name == "--gallery") {
            orvanta::Gallery::Shown = value();
            start.Scene = "Gallery";
        } else if (name == "--models") {
            orvanta::ModelStudio::Order = value();
            start.Scene = "Studio";
        } else if (name == "--data") {
            options.DataFolder = value();
        } else if (name == "--content") {
            options.ContentFolder = value();
        } else if (name == "--language") {
            options.Language = value();
        } else if (name == "--player") {
            // The name may be written in upper or lower case. An unknown one leaves the player
            // kind as it was, next to the mistake.
            const std::optional<orvanta::PlayerKind> player = orvanta::EnumNamedAnyCase<orvanta::PlayerKind>(value());
            if (!player) start.Mistake = "unknown kind of player";
            options.Player = player.value_or(options.Player);
        } else if (name == "--practice") {
            start.IsPractice = true;
        } else if (name == "--new-player") {
            start.IsPractice = start.IsNewPlayer = true;
        } else if (name == "--situation") {
            start.Situation = value();
            start.IsPractice = true;
        } else if (name == "--seed") {
            start.Journey.Seed = Whole(value(), start);
        } else if (name == "--busy") {
            start.Journey.BusySeed = Whole(value(), start);
        } else if (name == "--journey") {
            start.Journey.File = value();
        } else if (name == "--shots") {
            // One folder serves both the model studio and the journey, whichever of them is
            // running.
            orvanta::ModelStudio::Folder = start.Journey.ShotFolder = value();
        } else if (name == "--speed") {
            // Whole allows no fractions and nothing below 1, so this can't slow a journey's clock
            // under 1.
            start.Journey.Speed = static_cast<float>(Whole(value(), start));
        } else if (name == "--checker") {
            // Takes effect while the options are still being read, not later in main like most of
            // them.
            orvanta::ReplayCheckManagerLaunchOptions::BecomeChecker(value());
            options.Headless = options.SkipDrawing = true;
            // _exit ends the process at once with code 1, without running destructors or exit
            // handlers.
            orvanta::PracticeProcess::EndWithStarter([] { _exit(1); }); // Only its server waits for it.
        } else if (name == "--peer") {
            start.IsPeer = true;
        } else if (name == "--for-journeys") {
            // Implies --peer, so giving this option alone is enough to become the server.
            start.IsPeer = start.IsForJourneys = true;
        } else if (!name.starts_with('-')) {
            // Whatever doesn't begin with a dash is taken as the address, wherever it stands among
            // the options.
            options.LaunchAddress = name;
        } else {
            start.Mistake = "unknown option " + name;
        }
    }
    // A situation given on the command line goes before the one the journey file names. This
    // doesn't turn on practice: that still takes --practice, --new-player or --situation.
    if (start.Situation.empty()) start.Situation = orvanta::Journey::SituationOf(start.Journey.File);
    return start;
}

// It is enough that one of the variables exists, even with an empty value. A video driver chosen
// by the user counts too, so main doesn't replace it with "offscreen".
bool HasDisplay() {
    return std::getenv("DISPLAY") || std::getenv("WAYLAND_DISPLAY") || std::getenv("SDL_VIDEODRIVER");
}

// A player who started the game by its icon sees no terminal.
void Tell(const std::string& text, const Start& start) {
    std::fprintf(stderr, "%s\n", text.c_str());
    // With --headless, --shot or --journey nobody is expected at the screen, and a message box
    // would wait for a click that never comes.
    const bool isWatched = !start.Options.Headless && start.Options.ShotFile.empty() && start.Journey.File.empty();
    if (isWatched && HasDisplay()) orvanta::Window::Alert(text);
}

} // namespace

int main(int count, char** arguments) {
    // Leaves out the program's own name. The check keeps a count of 0 from turning into a huge
    // length.
    Start start = Read(std::span(arguments + 1, size_t(count > 0 ? count - 1 : 0)));
    // fputs returns a negative number on failure, so the exit code is 1 if the help couldn't be
    // written and 0 otherwise.
    if (start.IsHelpWanted) return std::fputs(usage, stdout) < 0;
    if (!start.Mistake.empty()) {
        std::fprintf(stderr, "%s\n\n%s", start.Mistake.c_str(), usage);
        return 2;
    }
    const bool takesPictures = !start.Options.ShotFile.empty() || !start.Journey.ShotFolder.empty();
    if (takesPictures && !HasDisplay()) {
        // This has to happen before the application opens its window, because SDL reads the
        // variable when its video part starts.
        setenv("SDL_VIDEODRIVER", "offscreen", 1);
        orvanta::DrawSystem::PaintScreenForReaders();
    }
    int32_t exitCode = 1;
    try {
        // Each situation gets a folder beside the usual one, named with "-" and the situation, so
        // that it doesn't touch the player's own data. A folder given with --data is kept. This
        // stands before the server branch so that a peer uses the same folder.
        if (start.IsPractice && !start.Situation.empty() && start.Options.DataFolder.empty())
            start.Options.DataFolder = orvanta::UserDataFolder() + "-" + start.Situation;
        // A peer never gets as far as the window or the journey. Its errors still reach the catch
        // below, and then the exit code is 1.
        if (start.IsPeer)
            return orvanta::PracticeProcess::Run(start.Options, start.Situation, start.IsNewPlayer,
                                                 start.IsForJourneys);
        // The journey's clock outlives the game.
        std::optional<orvanta::Journey> journey;
        if (!start.Journey.File.empty()) journey.emplace(start.Journey);
        if (!start.Options.ShotFile.empty()) orvanta::ComicsHelper::ShowsIntro = false; // Nobody would turn the pages.
        std::optional<orvanta::PracticeProcess> practice; // it starts while the window opens
        if (start.IsPractice) {
            // The callback refers to start, which lives until main ends and so outlasts the
            // practice server.
            practice.emplace(orvanta::DataFolderFor(start.Options.DataFolder) + "/practice",
                             start.Options.ContentFolder, start.Situation, start.IsNewPlayer,
                             /*servesJourneys=*/journey.has_value(),
                             [&](const std::string& text) { Tell(text, start); });
        }
        // Created last and so destroyed first, while the practice server and the journey still
        // exist.
        orvanta::Application application(start.Options);
        orvanta::Window::SetIcon("art/Icons/Army/CommandCenter.webp");
        // The server was started before the window, so both get ready side by side; here the game
        // waits for it, before the journey or the first scene can need it.
        if (practice) practice->AwaitReady();
        // A damaged id ends the start here, with its reason.
        orvanta::SystemInfo::DeviceUniqueIdentifier();
        if (journey) journey->Start();
        // Until this returns, exitCode stays 1, so an exception on the way is reported as a
        // failure.
        exitCode = application.Run(start.Scene);
    } catch (const std::exception& error) {
        Tell(error.what(), start);
    }
    return exitCode;
}
