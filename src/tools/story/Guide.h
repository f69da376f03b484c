#pragma once

#include "model/world/DialogData.h"

namespace orvanta {

class ToolBase;
enum class AvatarType : int32_t;

enum class GuideState : int32_t { NotStarted = 0, Started = 1, Finished = 2 }; // of a tour, and of each of its steps

class GuideProgress { // The world keeps how far the player has come in a tour.
public:
    explicit constexpr GuideProgress(std::string_view cacheKey) : _cacheKey(cacheKey) {}

    GuideState Tour() const { return Saved("state"); }
    GuideState Step(int32_t id) const { return Saved(std::to_string(id)); }
    void SaveTour(GuideState state) const { Save("state", state); }
    void SaveStep(int32_t id, GuideState state) const { Save(std::to_string(id), state); }
    bool IsNext(int32_t step) const; // all before it have been taken, and it has not

private:
    GuideState Saved(std::string_view key) const;
    void Save(std::string_view key, GuideState state) const;

    std::string_view _cacheKey;
};

struct GuideLines {
    static Ref<DialogData> Line(AvatarType speaker, std::string_view textKey);
    // The lines follow those that the host's dialog still has to say.
    static void Play(ToolBase& host, std::vector<Ref<DialogData>> lines, bool staysAfterwards);
};

} // namespace orvanta
