#include "engine/outside/ScriptHost.h"
#include "engine/scene/Application.h"
#include "practice/PracticeFiles.h"
#include "practice/journey/JourneyWords.h"

namespace orvanta {

namespace {

// Each line names a situation and something that it puts into the world: "explorer user/stats/level", "hive map 500301
// 7" for a map object in a state, "gifted map 91115 0" in any state, and "outpost base 30100" for a building's class.
std::string PlacesOfSituations() {
    const std::string folder = Application::StreamingFolder() + "/situations/";
    std::string lines;
    for (const std::string& path : PracticeFiles::Below(folder, ".json")) {
        const std::string file = path.substr(folder.size()), name = file.substr(0, file.find_first_of("/."));
        if (name == "computer") continue; // These are other players.
        const Ref<Dictionary> recipe = PracticeFiles::Tree(path);
        if (const Dictionary* world = (*recipe)["world"].AsDictionary())
            for (const auto& [place, value] : *world)
                if (value.ToText() != "0") lines += name + " " + place + "\n";
        if (const Dictionary* objects = (*recipe)["objects"].AsDictionary())
            for (const auto& [code, values] : *objects)
                lines += name + " map " + code + " " + std::to_string((*values.AsDictionary())["state"].ToInt()) + "\n";
        if (const Dictionary* base = (*recipe)["base"].AsDictionary())
            for (const auto& [classId, how] : *base) lines += name + " base " + classId + "\n";
    }
    return lines;
}

const JourneyWords words([](ScriptHost& script) { script.SetFunction("places_of_situations", &PlacesOfSituations); });

} // namespace

} // namespace orvanta
