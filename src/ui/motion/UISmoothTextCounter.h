/*
 * Declares a counter that is itself a horizontal layout group and keeps two numbers: the target
 * and the one last written. The flags beside them decide whether a new value is written, counted
 * or put off.
 */
#pragma once

#include "config/Icons.h"
#include "engine/ui/layout/LineLayoutGroup.h"
#include "model/world/CostValueType.h"
#include "ui/motion/ILocalAnimationSpeedChangable.h"

namespace orvanta {

class Image;
class Job;
class ZoFontStyle;
class ZoText;
enum class CrystalType : int32_t;

// A number, with an icon, that counts to its new value in real time. The first value stands there at once.
class UISmoothTextCounter : public HorizontalLayoutGroup, public ILocalAnimationSpeedChangable {
public:
    UISmoothTextCounter();
    ~UISmoothTextCounter() override;
    void OnCreate() override;
    void OnEnable() override;
    void OnDisable() override;

    float SmoothTime = 1.1f; // seconds, whatever the distance
    Handle<Image> Icon, CounterBack;
    int32_t CounterBackOverSize = 0;
    Handle<HorizontalLayoutGroup> CounterGroup;
    Handle<ZoText> Counter;
    bool ToDigitNumber = true, EnableSmooth = true, SmoothOnEnable = false;
    std::string Mask; // "+{0}"; "": the number alone
    Handle<UISmoothTextCounter> PlusCounter;
    // Called at the end of a count, and at once when a counted value equals the shown one; not
    // when a value is written directly.
    Callback<void()> Finished;
    // The spans don't own their tables, which must outlive the counter.
    std::span<const GlobalConstants::IconSetup> ResourceIconsSetupMapping = GlobalConstants::UIResourcesIconsDefault;
    std::span<const GlobalConstants::IconSetup> CystalsIconsSetupMapping = GlobalConstants::UICrystallsIconsDefault;

    // The target, which may be ahead of the number on display.
    int32_t CounterValue() const { return _newValue; }
    void SetCounterValue(int32_t value);
    void SetCostValue(const Ref<Cost>& cost); // and its icon
    void SetupIcon(const Ref<Cost>& cost);
    void SetIconFromAtlas(ResourceType type);
    void SetIconFromAtlas(CrystalType type);
    void ResetCounter();
    void ResetCounterValue();
    // The next value is then written at once, like a first one.
    void ResetInited() { _initialized = false; }
    void SetInited() { _initialized = true; }
    void StopSmoothUpdate(); // the number stays where it is
    void SetGrayScale(bool gray);
    void SetFontStyle(const Handle<ZoFontStyle>& style);
    void SetupCounterBackOversize();
    // A count under way changes its pace but keeps the end time it was started with.
    void ChangeSpeed(float speed) override { _localAnimationsSpeed = speed; }

private:
    // Takes a handle rather than a plain pointer, to notice after each wait that the counter is
    // gone.
    static Routine Count(Handle<UISmoothTextCounter> self);
    void Write(int32_t value);
    void AnimateIcon(bool on);

    int32_t _newValue = 0, _oldValue = 0;
    // _initialized: a value has been set before, so the next may be counted. _forceSmoothOnEnable:
    // a count is owed from the time it was disabled.
    bool _initialized = false, _forceSmoothOnEnable = false;
    float _localAnimationsSpeed = 1;
    Ref<Cost> _costValue;
    Ref<Job> _updateValueJob;
    BOOST_DESCRIBE_CLASS(UISmoothTextCounter, (HorizontalLayoutGroup),
                         (SmoothTime, Icon, CounterBack, CounterBackOverSize, CounterGroup, Counter, ToDigitNumber,
                          EnableSmooth, SmoothOnEnable, Mask, PlusCounter, SetCounterValue, ResetCounter,
                          ResetCounterValue, StopSmoothUpdate, ChangeSpeed),
                         (), ())
};

} // namespace orvanta
