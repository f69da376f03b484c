#pragma once

#include "engine/base/Log.h"
#include "engine/base/tasks/Task.h"
#include "engine/scene/Component.h"

namespace orvanta {

class UIForm;

// The game catches its errors and goes on. This notices them while a journey plays, and looks at each form that opens.
class JourneyWatch : public LogSink {
public:
    // No pictures are kept when the folder is empty.
    JourneyWatch(std::string shotFolder, const std::string& journey);
    ~JourneyWatch() override;

    void Write(const LogRecord& record) override;
    void Step();                                              // in every frame
    Task<> TakePictures(std::function<void(float)> passTime); // of the forms that stand still since the last step
    // While a form that lacks its picture still moves, the player touches nothing.
    bool AwaitsPictures() const;

    void Announce(std::string words) { // Findings with them are expected.
        if (std::ranges::count(_announced, words) == 0) _announced.push_back(std::move(words));
    }
    void OnlyList(std::string words) { _onlyListed.push_back(std::move(words)); }
    void ForgetKnownLacks() { _onlyListed.clear(); }
    std::vector<std::string> Faults() const { return Findings(/*listed=*/false); }
    std::vector<std::string> Listed() const { return Findings(/*listed=*/true); }

private:
    struct Opened {
        Handle<UIForm> Form;
        float Since = 0;
        std::string Picture = {}; // "": it needs none, or was not examined yet
        bool IsExamined = false, IsSketched = false;
        // Some forms are open long before they have anything to show, or something covers them.
        bool IsEmpty = true, IsCovered = true, IsSeen = false;
        size_t Look = 0;
        float MovedAt = 0, SeenSince = 0, GlancedAt = -1;
    };
    struct Posing {
        Handle<UIForm> Form;
        std::string Picture;
        bool IsSketch = false;
    };
    bool Follow(Opened& opened); // false: nothing is left to do for it
    void OnLack(std::string_view kind, std::string_view name);
    void OnFormOpened(UIForm& form);
    void LookForDebts();
    std::string PictureFor(const UIForm& form) const;
    void Photograph(std::span<const Posing> forms, std::string_view kind) const;
    std::string TakeVerdict();
    void Note(std::string finding);
    std::vector<std::string> Findings(bool listed) const;

    // Journeys play at once and show the same forms. The one with the lowest rank gives the picture.
    std::string _shotFolder, _rank;
    std::vector<Opened> _opened;
    std::vector<Posing> _unphotographed;
    std::vector<std::string> _announced, _onlyListed;
    mutable std::mutex _lock; // Any thread may log.
    std::vector<std::string> _findings;
    std::string _verdict; // why the server has refused a command, until that is told
};

} // namespace orvanta
