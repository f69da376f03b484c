/*
 * Declares the tile of a rubin pack, the smaller tiles for its goods, and a newer look of the
 * pack. The pack matches goods to tiles, fills them and asks one after another to pulse. A good
 * answers through PulseComplete(), which runs the callback that the pack gave it. Clicks on a good
 * leave through static events, so a listener subscribes once for all the tiles.
 */
#pragma once

#include "ui/shop/UISupplyItemWidget.h"

namespace orvanta {

class UIRenderer3D;

class UIRubinItemWidget : public Component { // one good of a rubin
public:
    ~UIRubinItemWidget() override;

    inline static Event<UIRubinItemWidget&> RubinContainerInfoEvent;
    inline static Event<int32_t> InventoryDescriptionEvent; // the item's code

    Handle<Image> Icon, AdditionalIcon;
    Handle<ZoText> TopText, MiddleText, BottomText, itemCount;
    // ShowGood() sets the first for a container and the second for an inventory item. With other
    // goods they keep their last values.
    int32_t ContainerCode = 0, InventoryCode = 0;

    void OnStart() override;
    void Write(std::string_view top, std::string_view bottom) const;
    void SetItemCount(int32_t count) const;
    void Pulse(Callback<void()> completed);
    void Stop() const;
    // The callback is moved out before it runs, so one that starts another pulse can store its
    // successor without losing it. It expects a callback stored by Pulse().
    void PulseComplete() { std::exchange(_pulseCompleted, {})(); }
    void OnInfoClick() { RubinContainerInfoEvent(*this); }
    void OnInventoryDescription() { InventoryDescriptionEvent(InventoryCode); }

private:
    Handle<Animator> _animator;
    Callback<void()> _pulseCompleted;

    // PulseComplete is described next to the click handlers, so it can be found by name as they
    // are.
    BOOST_DESCRIBE_CLASS(UIRubinItemWidget, (Component),
                         (Icon, AdditionalIcon, TopText, MiddleText, BottomText, itemCount, PulseComplete, OnInfoClick,
                          OnInventoryDescription),
                         (), ())
};

// A pack of spice with goods on top, for a short time. Its goods pulse one after another.
class UIRubinWidget : public ShopTileBase {
public:
    ~UIRubinWidget() override;

    // Carries no argument: a listener learns that a rubin has ended, but not which one.
    inline static Event<> RubinBecomeInThePastEvent;

    Handle<ZoText> Timer, Message, Only, Cost, ExtraValue;
    Handle<UIRenderer3D> Renderer;
    Handle<UIRubinItemWidget> Deduva, Uranium, Minerals, GoldOre, DarkMatter, SpeedUp, Inventory;
    std::vector<Handle<UIRubinItemWidget>> Crystals, Containers;
    Handle<SceneObject> Glow;
    std::vector<Handle<SceneObject>> Backgrounds; // one for each pack of a rubin
    // The pause after one good has finished its pulse and before the next begins.
    float NextItemPulseInterval = 1;

    void OnEnable() override;
    void OnDisable() override;
    void Refresh(const Ref<IScrollItemData>& data) override;

protected:
    // Refresh() calls these three after checking _data and its Rubin, which the implementations
    // then use without a check.
    virtual void SetupTimerText();
    virtual std::string GetExtraValueText() const;
    virtual std::string GetDeduvaBottomText() const;

private:
    static constexpr float PulseDelay = 0.75f;

    void ShowGoods();
    // Both counters start at zero in ShowGoods() and last for one pass over the goods. TileFor()
    // moves them on.
    UIRubinItemWidget* TileFor(const ShopInventoryBase& good, size_t& crystal, size_t& container) const;
    void ShowGood(const ShopInventoryBase& good, size_t& crystal, size_t& container);
    Task<> ShowModel(std::string path, CancellationToken token);
    void OnTimeBecameInThePast(ZoText& text);
    Task<> PulseCycle(CancellationToken token);
    std::vector<Handle<UIRubinItemWidget>> AllRubinItems() const;

    RunSlot _pulseJob, _modelLoad;
    // Path of the model last given to the renderer, empty until the first one has loaded.
    std::string _shownModel;

    BOOST_DESCRIBE_CLASS(UIRubinWidget, (ShopTileBase),
                         (Timer, Message, Only, Cost, ExtraValue, Renderer, Deduva, Uranium, Minerals, GoldOre,
                          DarkMatter, SpeedUp, Inventory, Crystals, Containers, Glow, Backgrounds,
                          NextItemPulseInterval),
                         (), ())
};

class UIRubinWidgetNew : public UIRubinWidget {
public:
    Handle<ZoText> AnomalyTitle, Profit;
    void Refresh(const Ref<IScrollItemData>& data) override;

protected:
    void SetupTimerText() override;
    std::string GetExtraValueText() const override;
    std::string GetDeduvaBottomText() const override;
    BOOST_DESCRIBE_CLASS(UIRubinWidgetNew, (UIRubinWidget), (AnomalyTitle, Profit), (), ())
};

} // namespace orvanta
