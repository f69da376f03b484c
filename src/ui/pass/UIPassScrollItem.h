/*
 * A row of a scroll list that stands for one pass level and holds its base, gold and diamond
 * cells. Refresh takes the row's data, and clicks on a cell leave through two static events that
 * carry the cell itself, so a listener subscribes once and hears all rows. The row also answers to
 * a correction of positions by scale, which its own flag asks for.
 */
#pragma once

#include "engine/draw/Texture.h"
#include "ui/pass/UIPassBaseItem.h"
#include "ui/scroll/ZoSimpleHScroll.h"

namespace orvanta {

class PassItemData;
class RawImage;
class Sprite;
struct OrvantaPassLogoData;

class UIPassScrollItem : public UIScrollItem, public IScalePositionCorrector { // One level of the pass, with its cells.
public:
    inline static Event<UIPassBaseItem&> OnPassItemClickedEvent, OnPassItemInfoClickedEvent;

    ~UIPassScrollItem() override;
    void OnCreate() override;

    Handle<ZoText> PassLevel;
    Handle<Image> PassLevelBack;
    Handle<Sprite> PassLevelBackSilver, PassLevelBackGold;
    bool NotHidePassLevel = false;
    Handle<UIPassBaseItem> PassBaseItem, PassGoldItem, PassDiamondItem;
    Handle<RawImage> ThisSeasonIcon, NextSeasonIcon;
    Handle<SceneObject> ThisSeasonIconGlow, NextSeasonIconGlow;
    Handle<UIPassItemProgress> Progress;
    bool CanShowBuyProgress = false, HideFirstItemProgress = false;
    Handle<SceneObject> BuyProgressButton;
    Handle<RectTransform> ProgressRoot, ProgressSlider;
    bool isNeedScalePositionCorrect = false;

    void Refresh(const Ref<IScrollItemData>& data) override;
    // The handle is dereferenced unchecked, so the cell must be set before its handler can run;
    // this holds for all six handlers. They are also described by name below, so a renamed one
    // needs its entry there changed.
    void BaseClicked() { OnPassItemClickedEvent(*PassBaseItem); }
    void GoldClicked() { OnPassItemClickedEvent(*PassGoldItem); }
    void DiamondClicked() { OnPassItemClickedEvent(*PassDiamondItem); }
    void BaseInfoClicked() { OnPassItemInfoClickedEvent(*PassBaseItem); }
    void GoldInfoClicked() { OnPassItemInfoClickedEvent(*PassGoldItem); }
    void DiamondInfoClicked() { OnPassItemInfoClickedEvent(*PassDiamondItem); }

    // A plain public field gives the answer, false at first, so correction has to be switched on
    // for the row.
    bool IsNeedCorrect() const override { return isNeedScalePositionCorrect; }
    void CorrectPosition(float currentScale, float defaultScale) override;
    void CorrectItemPosition() override;
    void BeforeReturnToPool() override;

private:
    void Initialize();
    void ShowLogo(const OrvantaPassLogoData& logo, float scale, const Handle<RawImage>& image,
                  const Handle<SceneObject>& glow);
    // The arguments come by value, unlike those of ShowLogo, so they stay valid if the load
    // outlasts its caller's own.
    Task<> LoadLogo(OrvantaPassLogoData logo, float scale, Handle<RawImage> image, Handle<SceneObject> glow);
    static float GetHalfHeightByScale(float height, float scaleDiff);

    // The description below leaves its private list empty, so these fields are working state and
    // not part of the described row.
    Vector2 _defaultLogoSize;
    float _baseStartY = 0, _goldStartY = 0;
    bool _initialized = false;
    Handle<Transform> _levelParent; // While the level's plate lies outside the row, this is where it belongs.

    BOOST_DESCRIBE_CLASS(UIPassScrollItem, (UIScrollItem),
                         (PassLevel, PassLevelBack, PassLevelBackSilver, PassLevelBackGold, NotHidePassLevel,
                          PassBaseItem, PassGoldItem, PassDiamondItem, ThisSeasonIcon, NextSeasonIcon,
                          ThisSeasonIconGlow, NextSeasonIconGlow, Progress, CanShowBuyProgress, HideFirstItemProgress,
                          BuyProgressButton, ProgressRoot, ProgressSlider, isNeedScalePositionCorrect, BaseClicked,
                          GoldClicked, DiamondClicked, BaseInfoClicked, GoldInfoClicked, DiamondInfoClicked),
                         (), ())
};

} // namespace orvanta
