#pragma once

#include "engine/draw/Material.h"
#include "engine/draw/Sprite.h"
#include "engine/scene/DataAsset.h"
#include "visuals/bubbles/ProgressBblMgr.h"

namespace orvanta {

// Counts pixels, and y goes down.
struct BubbleSettings {
    Vector2 MainOffset, BackgroundOffset, ProgressOffset;
    bool LvlCounterExist = false;
    Vector2 LvlCounterPlateOffset, LvlNumberGroupOffset, BageGroupCenterOffcet;
};
BOOST_DESCRIBE_STRUCT(BubbleSettings, (),
                      (MainOffset, BackgroundOffset, ProgressOffset, LvlCounterExist, LvlCounterPlateOffset,
                       LvlNumberGroupOffset, BageGroupCenterOffcet))

struct ProgressBubbleColorScheme {
    Handle<Sprite> Background, Progress, Inertion, Blink, LvlPlate;
};
BOOST_DESCRIBE_STRUCT(ProgressBubbleColorScheme, (), (Background, Progress, Inertion, Blink, LvlPlate))

class ProgressBblParams : public DataAsset {
public:
    ~ProgressBblParams() override;
    orvanta::BubbleSettings BubbleSettings;
    ProgressBubbleColorScheme ColorSchemeAlly, ColorSchemeEnemy;
    bool UseLifetimeOverrideColor = false;
    Color32 LifetimeOverrideColor;
    bool UseBoostedLevelOverrideColor = false;
    Color32 BoostedLevelOverrideColor;
};
BOOST_DESCRIBE_STRUCT(ProgressBblParams, (DataAsset),
                      (BubbleSettings, ColorSchemeAlly, ColorSchemeEnemy, UseLifetimeOverrideColor,
                       LifetimeOverrideColor, UseBoostedLevelOverrideColor, BoostedLevelOverrideColor))

// There is one for each size of screen.
class ProgressBblPropHolder : public DataAsset {
public:
    struct DigitalDesc {
        // Counts the pixels to the next digit.
        int32_t Advance = 0;
        Handle<Sprite> DigitSprite;
        BOOST_DESCRIBE_CLASS(DigitalDesc, (), (Advance, DigitSprite), (), ())
    };
    struct ProgressBubbleWrapper {
        ProgressBblMgr::PROGRESS_TYPE_ENUM ProgressType = ProgressBblMgr::PROGRESS_TYPE_ENUM::MAP_LITE;
        Handle<ProgressBblParams> ProgressBubbleParams;
        BOOST_DESCRIBE_CLASS(ProgressBubbleWrapper, (), (ProgressType, ProgressBubbleParams), (), ())
    };

    ~ProgressBblPropHolder() override;
    // They count seconds.
    float InertionTimelenght = 1, BlinkTimelenght = 1, FedeoutTimelenght = 1, WaitBeforeStartHide = 1;
    Handle<Material> BubbleMaterial;
    // Counts pixels.
    int32_t LvlFirstOffset = 0;
    Color32 LvlColorAlly, LvlColorEnemy;
    std::vector<DigitalDesc> LvlDigitalDescList;
    std::vector<Handle<Sprite>> BageIconsList;
    std::vector<ProgressBubbleWrapper> ProgressBubbles;
};
BOOST_DESCRIBE_STRUCT(ProgressBblPropHolder, (DataAsset),
                      (InertionTimelenght, BlinkTimelenght, FedeoutTimelenght, WaitBeforeStartHide, BubbleMaterial,
                       LvlFirstOffset, LvlColorAlly, LvlColorEnemy, LvlDigitalDescList, BageIconsList, ProgressBubbles))

class ProgressBblClassToTypeHolder : public DataAsset {
public:
    struct ClassToTypeDesc {
        int32_t ClassID = 0;
        ProgressBblMgr::PROGRESS_TYPE_ENUM Type = ProgressBblMgr::PROGRESS_TYPE_ENUM::MAP_LITE;
        BOOST_DESCRIBE_CLASS(ClassToTypeDesc, (), (ClassID, Type), (), ())
    };
    struct ImageNameToIndexDesc {
        std::string ImageName;
        int32_t ImageIndex = 0;
        BOOST_DESCRIBE_CLASS(ImageNameToIndexDesc, (), (ImageName, ImageIndex), (), ())
    };

    ~ProgressBblClassToTypeHolder() override;
    // Later entries win.
    std::vector<ClassToTypeDesc> DescArray;
    std::vector<ImageNameToIndexDesc> ImageToIndexDescArray;
};
BOOST_DESCRIBE_STRUCT(ProgressBblClassToTypeHolder, (DataAsset), (DescArray, ImageToIndexDescArray))

} // namespace orvanta
