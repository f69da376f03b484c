#pragma once

#include "engine/base/Value.h"

namespace orvanta {

// How far a player has come, as a recipe. content/situations/README.md tells how one is written.
class Situation {
public:
    static constexpr const char* First = "arrival"; // A player begins there when nobody names another.

    Situation(std::string contentFolder, const std::string& name); // An error says when there is no such situation.
    static std::vector<Situation> OfComputerPlayers(const std::string& contentFolder);

    Situation(std::string contentFolder, std::string name, const Dictionary& written);

    const std::string& Name() const { return _name; }
    const Dictionary& Recipe() const { return *_recipe; } // with all that its parents say

private:
    void Add(const Dictionary& written, int32_t depth);
    void AddNamed(const std::string& name, int32_t depth);

    std::string _folder, _name;
    Ref<Dictionary> _recipe = New<Dictionary>();
};

} // namespace orvanta
