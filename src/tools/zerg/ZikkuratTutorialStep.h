#pragma once

#include "tools/story/Guide.h"

namespace orvanta {

class ItemToFeedZerg;
class Transform;
class ZikkuratTutorial;
struct ZergBuffData;

// What all steps of the ziggurat's tutorial do alike. They tick when the player does what they wait for.
class ZikkuratTutorialStep : public GuideStep {
public:
    using Items = std::vector<Ref<ItemToFeedZerg>>;
    static constexpr GuideProgress Progress{"zikkurat_tutorial"};
    static std::vector<Ref<ZikkuratTutorialStep>> MakeAll(ZikkuratTutorial& owner);

    ZikkuratTutorialStep(ZikkuratTutorial& owner, int32_t id);
    void TickEnd() override;
    virtual void Reset(); // It becomes the current one, and may be complete already.
    void Exit(bool next);
    void Next();
    void Prev();
    virtual Items GetItemsToFeedRuzoz() const { return {}; }
    virtual int32_t GetBuffValue(const ZergBuffData& data) const { return 0; }

protected:
    virtual bool CanComplete() const { return _linesAreRead; }
    virtual void Enter() = 0;
    virtual void StepUpdate() {}
    virtual void Listen(bool listen) {}

    void GoOn(); // or back, when the player has undone what the step needs
    void PlayDialogs(std::vector<Ref<DialogData>> lines);
    void PlayDialogsAndComplete(std::vector<Ref<DialogData>> lines);

    ZikkuratTutorial& _owner;

private:
    void EnterStep();
    void Complete();

    bool _linesAreRead = false;
};

} // namespace orvanta
