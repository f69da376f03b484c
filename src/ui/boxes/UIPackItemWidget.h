#pragma once

#include "core/collections/IScrollItemData.h"
#include "engine/base/tasks/Task.h"
#include "sync/commands/FragmentData.h"
#include "ui/forms/UIBase.h"
#include "ui/scroll/UIScrollItem.h"

namespace orvanta {

class ActionBase;
class Animation;
class CanvasGroup;
class Image;
class UIDeck;
class UISegmentedCardWidget;
class UISmoothScale;
class UISmoothTextCounter;
class ZoText;

struct PackContentData : RefCounted, IScrollItemData {
    int32_t PackCode = 0;
    std::vector<FragmentData> DataList;

    std::string Name() const override { return {}; }
    static Ref<PackContentData> GetPackContentData(const ActionBase& opening); // The command has run.
};

// This card came out of a pack: a fragment, or the resource that stands in for one.
class UIPackItemWidget : public UIBase {
public:
    static constexpr float UPDATE_PLUS_COUNTER_DELAY = 0.1f, TARGET_START_SHOW_TIME = 0.2f;

    ~UIPackItemWidget() override;

    inline static Event<UIPackItemWidget&> OnPackItemClickedEvent;

    Handle<ZoText> CardName, LevelCounter, Compensation;
    Handle<Image> CompensationIcon;
    Handle<UISegmentedCardWidget> SegmentsIcon;
    Handle<UISmoothScale> ProgressNotPlatinum, ProgressPlatinum; // The second is for legendary cards.
    Handle<UISmoothTextCounter> PlusCounter;
    Handle<Animation> DigitPulse;
    Handle<CanvasGroup> AlphaGroup, CanUpgradeGroup,
        CanUpgradeGlow; // an arrow for "can be upgraded", and the glow behind it
    // The glow pulses. The arrow appears when its alpha has sunk to this value, so that it does not start in a flash.
    float WaitForAlphaValue = 0.42f;
    float BecameVisibleByAlphaTime = 0.1f, InitialAppearanceScale = 0.5f;
    std::optional<FragmentData> Data;

    void OnCreate() override;
    void Refresh(const FragmentData& data, bool NoScale); // With NoScale it is a flying copy.
    void SetInteractable(bool interactable);
    Task<> ShowAndStartRefreshProgress();
    Task<> ShowCanUpdate();
    Task<> Fly(float flyTime, Vector3 from, Vector3 to); // It ends quietly when the card is destroyed.
    void ChangeSpeed(float speed);
    void OnPackItemClicked() { OnPackItemClickedEvent(*this); }

private:
    void ShowCompensation();
    void ShowFragment(bool isCopy);
    void ResetProgress();
    UISmoothScale& ProgressSmoothScale() const;

    float _localAnimationsSpeed = 1;
    std::array<Color, 2> _barColors; // of both bars, as their template paints them

    BOOST_DESCRIBE_CLASS(UIPackItemWidget, (UIBase),
                         (CardName, LevelCounter, Compensation, CompensationIcon, SegmentsIcon, ProgressNotPlatinum,
                          ProgressPlatinum, PlusCounter, DigitPulse, AlphaGroup, CanUpgradeGroup, CanUpgradeGlow,
                          WaitForAlphaValue, BecameVisibleByAlphaTime, InitialAppearanceScale, OnPackItemClicked),
                         (), ())
};

class UIDeckPackContentItemWidget : public UIScrollItem { // It is a grid of such cards.
public:
    inline static Event<UIDeckPackContentItemWidget&> OnDeckItemsRefreshedEvent; // They lie in their places.

    Handle<UIPackItemWidget> ItemPrefab;
    void Refresh(const Ref<IScrollItemData>& data) override;
    BOOST_DESCRIBE_CLASS(UIDeckPackContentItemWidget, (UIScrollItem), (ItemPrefab), (), ())
};

class UIPackContentWidget : public UIBase { // What came out of a pack, for a window that has no model to let it fly.
public:
    ~UIPackContentWidget() override;

    UIAction<> PackItemsRefreshedEvent;
    Handle<UIDeck> Deck;

    void OnEnable() override;
    void OnDisable() override;
    void Refresh(const Ref<PackContentData>& data);

private:
    void PackItemsRefreshed(UIDeckPackContentItemWidget& sender);
    BOOST_DESCRIBE_CLASS(UIPackContentWidget, (UIBase), (Deck), (), ())
};

} // namespace orvanta
