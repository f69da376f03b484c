/*
 * Loads content files as text or as JSON objects, gathers paths from a folder tree, and lays one
 * tree over another in place.
 */
#include "practice/PracticeFiles.h"

#include "engine/base/text/Json.h"
#include "engine/scene/Files.h"

namespace orvanta {

std::string PracticeFiles::Text(const std::string& path) {
    const std::optional<Bytes> bytes = Files::Read(path);
    return bytes ? std::string(bytes->begin(), bytes->end()) : std::string();
}

Ref<Dictionary> PracticeFiles::Tree(const std::string& path) {
    try {
        const Value tree = Json::Read(Text(path));
        // The returned Ref is made before `tree` goes out of scope.
        if (Dictionary* dictionary = tree.AsDictionary()) return dictionary;
        // Thrown inside the try, so the handler below puts the path before this message too.
        throw JsonError("a JSON object was expected");
    } catch (const JsonError& error) {
        throw JsonError(path + ": " + error.Message());
    }
}

std::vector<std::string> PracticeFiles::Below(const std::string& folder, std::string_view extension) {
    std::vector<Files::Entry> entries = Files::List(folder);
    // False sorts before true, so files precede folders, each group by path: "b.json" comes before
    // "a/c.json".
    std::ranges::sort(entries, {}, [](const Files::Entry& entry) { return std::tie(entry.IsFolder, entry.Path); });
    std::vector<std::string> paths;
    for (const Files::Entry& entry : entries) {
        if (entry.IsFolder)
            std::ranges::move(Below(entry.Path, extension), std::back_inserter(paths));
        else if (entry.Path.ends_with(extension))
            paths.push_back(entry.Path);
    }
    return paths;
}

// {"a": {"x": 1, "y": 2}} under {"a": {"x": null, "z": 3}} becomes {"a": {"y": 2, "z": 3}}. Lists
// are replaced whole. Copies are deep, so later edits of `tree` leave `later` alone.
void PracticeFiles::LayOver(Dictionary& tree, const Dictionary& later) {
    for (const auto& [key, value] : later) {
        if (value.IsNone())
            tree.Remove(key);
        else if (tree[key].AsDictionary() != nullptr && value.AsDictionary() != nullptr)
            LayOver(*tree[key].AsDictionary(), *value.AsDictionary());
        else
            tree.Set(key, value.DeepCopy());
    }
}

} // namespace orvanta
