#pragma once

#include "engine/base/Log.h"
#include "engine/base/tasks/Task.h"
#include "engine/scene/Component.h"

namespace orvanta {

class UIForm;

// The game catches its errors and goes on. This notices them while a journey plays, and looks at each form that opens.
class JourneyWatch : public LogSink {
public:
    explicit JourneyWatch(std::string shotFolder); // No pictures are kept when it is empty.
    ~JourneyWatch() override;

    void Write(const LogRecord& record) override;
    // Takes them of the forms that the last step has examined.
    void Step(); // It belongs into every frame.
    Task<> TakePictures();

    void Announce(std::string words) { _announced.push_back(std::move(words)); } // Findings with them are expected.
    void OnlyList(std::string words) { _onlyListed.push_back(std::move(words)); }
    void ForgetKnownLacks() { _onlyListed.clear(); }
    std::vector<std::string> Faults() const { return Findings(/*listed=*/false); }
    std::vector<std::string> Listed() const { return Findings(/*listed=*/true); }

private:
    struct Opened {
        Handle<UIForm> Form;
        float Since = 0;
    };
    void OnLack(std::string_view kind, std::string_view name);
    void OnFormOpened(UIForm& form);
    void Examine(const UIForm& form);
    std::string Verdict() const;
    void Note(std::string finding);
    std::vector<std::string> Findings(bool listed) const;

    std::string _shotFolder;
    std::vector<Opened> _opened;
    std::vector<std::string> _unphotographed;
    std::vector<std::string> _announced, _onlyListed;
    mutable std::mutex _lock; // Any thread may log.
    std::vector<std::string> _findings;
    std::string _verdict;
};

} // namespace orvanta
