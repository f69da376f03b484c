/*
 * Reads situations from JSON files and lays them over one another into a single recipe. AddNamed
 * loads a file and hands it to Add, which goes back to AddNamed for a parent before it lays its
 * own text on top. Files in a folder of the same name follow after the main one.
 */
#include "practice/worlds/Situation.h"

#include "engine/scene/Files.h"
#include "practice/PracticeFiles.h"

namespace orvanta {
namespace {

constexpr int32_t deepestParent = 8;

} // namespace

Situation::Situation(std::string contentFolder, const std::string& name)
    : _folder(std::move(contentFolder) + "/situations/")
    , _name(name) {
    AddNamed(name, 0);
}

Situation::Situation(std::string contentFolder, std::string name, const Dictionary& written)
    : _folder(std::move(contentFolder) + "/situations/")
    , _name(std::move(name)) {
    Add(written, 0);
}

std::vector<Situation> Situation::OfComputerPlayers(const std::string& contentFolder) {
    std::vector<Situation> all;
    for (const std::string& path : PracticeFiles::Below(contentFolder + "/situations/computer", ".json")) {
        const Ref<Dictionary> players = PracticeFiles::Tree(path);
        for (const auto& [name, recipe] : *players)
            all.push_back(Situation(contentFolder, name, *recipe.AsDictionary()));
    }
    return all;
}

void Situation::AddNamed(const std::string& name, int32_t depth) {
    const std::string path = _folder + name + ".json";
    if (!Files::Exists(path)) throw ArgumentError("situation", "there is none named \"" + name + "\"");
    // A circle of parents is noticed by its depth: the named situation has depth 0, and a ninth
    // ancestor in a row is refused.
    if (depth > deepestParent) throw ArgumentError("situation", "\"" + name + "\" is its own parent");
    Add(*PracticeFiles::Tree(path), depth);
    for (const std::string& share : PracticeFiles::Below(_folder + name, ".json"))
        Add(*PracticeFiles::Tree(share), depth);
}

void Situation::Add(const Dictionary& written, int32_t depth) {
    // The parent has to go first, so that what is written here lies over it.
    if (const std::string* parent = written["parent"].AsText()) AddNamed(*parent, depth + 1);
    PracticeFiles::LayOver(*_recipe, written);
}

} // namespace orvanta
