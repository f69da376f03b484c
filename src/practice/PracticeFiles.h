#pragma once

#include "engine/base/Value.h"

namespace orvanta {

// How the practice game reads its content.
class PracticeFiles {
public:
    static std::string Text(const std::string& path);     // empty: there is no such file
    static Ref<Dictionary> Tree(const std::string& path); // A JsonError names the file.
    // All files with this extension, however deep they lie. Those of a folder come before those of its subfolders.
    static std::vector<std::string> Below(const std::string& folder, std::string_view extension);
    static void LayOver(Dictionary& tree, const Dictionary& later); // Tables are merged, and null takes a key away.
};

} // namespace orvanta
