/*
 * Holds the look of progress bubbles as plain data, with no behaviour of its own. The settings
 * asset for a screen size pairs progress types with params assets, and a params asset carries the
 * pixel offsets and two sets of sprites, for allies and for enemies. Timings, material, digits and
 * badge icons do not depend on the type, so they sit beside that list and not in the params.
 * Another asset ties class ids to the same progress types, so a lookup can go from class id to
 * type and from type to params.
 */
#pragma once

#include "engine/draw/Material.h"
#include "engine/draw/Sprite.h"
#include "engine/scene/DataAsset.h"
#include "visuals/bubbles/ProgressBblMgr.h"

namespace orvanta {

struct BubbleSettings { // pixels; y goes down
    Vector2 MainOffset, BackgroundOffset, ProgressOffset;
    bool LvlCounterExist = false;
    Vector2 LvlCounterPlateOffset, LvlNumberGroupOffset, BageGroupCenterOffcet;
};
// Boost.Describe sees just the members named here, so a new member has to be added to this list as
// well or code that walks the described members will miss it.
BOOST_DESCRIBE_STRUCT(BubbleSettings, (),
                      (MainOffset, BackgroundOffset, ProgressOffset, LvlCounterExist, LvlCounterPlateOffset,
                       LvlNumberGroupOffset, BageGroupCenterOffcet))

struct ProgressBubbleColorScheme {
    Handle<Sprite> Background, Progress, Inertion, Blink, LvlPlate;
};
BOOST_DESCRIBE_STRUCT(ProgressBubbleColorScheme, (), (Background, Progress, Inertion, Blink, LvlPlate))

class ProgressBblParams : public DataAsset { // how one type of bubble looks
public:
    ~ProgressBblParams() override;
    // The type is written with its namespace because the member has the same name, which would
    // otherwise change its meaning inside the class.
    orvanta::BubbleSettings BubbleSettings;
    ProgressBubbleColorScheme ColorSchemeAlly, ColorSchemeEnemy;
    // A separate flag is needed because a colour by itself cannot tell "not set" from a real
    // colour such as black.
    bool UseLifetimeOverrideColor = false;
    Color32 LifetimeOverrideColor;
    bool UseBoostedLevelOverrideColor = false;
    Color32 BoostedLevelOverrideColor;
};
BOOST_DESCRIBE_STRUCT(ProgressBblParams, (DataAsset),
                      (BubbleSettings, ColorSchemeAlly, ColorSchemeEnemy, UseLifetimeOverrideColor,
                       LifetimeOverrideColor, UseBoostedLevelOverrideColor, BoostedLevelOverrideColor))

class ProgressBblPropHolder : public DataAsset { // one for each size of screen
public:
    struct DigitalDesc {
        int32_t Advance = 0; // pixels to the next digit
        Handle<Sprite> DigitSprite;
        BOOST_DESCRIBE_CLASS(DigitalDesc, (), (Advance, DigitSprite), (), ())
    };
    struct ProgressBubbleWrapper {
        ProgressBblMgr::PROGRESS_TYPE_ENUM ProgressType = ProgressBblMgr::PROGRESS_TYPE_ENUM::MAP_LITE;
        Handle<ProgressBblParams> ProgressBubbleParams;
        BOOST_DESCRIBE_CLASS(ProgressBubbleWrapper, (), (ProgressType, ProgressBubbleParams), (), ())
    };

    ~ProgressBblPropHolder() override;
    float InertionTimelenght = 1, BlinkTimelenght = 1, FedeoutTimelenght = 1, WaitBeforeStartHide = 1; // seconds
    Handle<Material> BubbleMaterial;
    int32_t LvlFirstOffset = 0; // pixels
    Color32 LvlColorAlly, LvlColorEnemy;
    std::vector<DigitalDesc> LvlDigitalDescList; // of 0 to 9
    std::vector<Handle<Sprite>> BageIconsList;
    // A plain list does not stop a type from appearing twice or not at all, so code that searches
    // it has to decide what both cases mean.
    std::vector<ProgressBubbleWrapper> ProgressBubbles; // by type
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
    std::vector<ClassToTypeDesc> DescArray; // later ones win
    std::vector<ImageNameToIndexDesc> ImageToIndexDescArray;
};
BOOST_DESCRIBE_STRUCT(ProgressBblClassToTypeHolder, (DataAsset), (DescArray, ImageToIndexDescArray))

} // namespace orvanta
