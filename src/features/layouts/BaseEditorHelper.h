#pragma once

namespace orvanta {

class BaseEditorHelper { // layouts of the base that the player has saved
public:
    static std::vector<std::string> GetLayoutKeys();
};

} // namespace orvanta
