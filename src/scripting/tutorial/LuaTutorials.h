#pragma once

namespace orvanta {

class LuaTutorials { // runs the tutorials that scripts describe
public:
    // In the editor: the tutorials' code comes from a file of the developer's.
    static bool LoadFromResources();
    static void SetLoadFromResources(bool isOn);
    static std::string LoadLuaTutorFromResources();
    bool IsTutorialRunning() const; // A tutorial that blocks the screen is running.
    void StartInboxTutorial();
};

} // namespace orvanta
