#pragma once

#include "engine/base/Maths.h"
#include "engine/scene/DataAsset.h"
#include "engine/ui/UiBehaviour.h"
#include "ui/skins/FragmentModel.h"

namespace orvanta {

class Image;
class Material;
class UICutByMeshMeshEffect;
enum class RarityType : int32_t;

class UISegmentedCardWidgetPropHolder : public DataAsset { // the light that sweeps over new segments
public:
    ~UISegmentedCardWidgetPropHolder() override;
    Vector2 BlinkOffsetRange;          // where the picture of the light starts and ends
    float BlinkTime = 1, WaitTime = 1; // seconds
    Handle<Material> RefBlinkMaterial;
    BOOST_DESCRIBE_CLASS(UISegmentedCardWidgetPropHolder, (DataAsset),
                         (BlinkOffsetRange, BlinkTime, WaitTime, RefBlinkMaterial), (), ())
};

// A card's picture cut into the fragments it is collected from: those that are there, missing ones, and new ones.
class UISegmentedCardWidget : public UiBehaviour {
public:
    UISegmentedCardWidget();
    ~UISegmentedCardWidget() override;
    void OnFrame() override;
    void OnRemoved() override;

    Handle<Image> UnavaliblePartsImage, AvaliblePartsImage, HiglightPartsImage, BlinkPartsImage; // each is cut
    Handle<Image> BorderImage;
    Handle<UISegmentedCardWidgetPropHolder> BlinkHolder;

    void Setup(std::string_view iconId, std::span<const FragmentModel> segments);
    void SetSegment(int32_t index, const FragmentModel& segment);
    void OptimizeVisuals();
    void SetBorderImageByCardRarity(RarityType rarity);

private:
    struct Layer {
        Handle<Image> Picture;
        Handle<UICutByMeshMeshEffect> Cut;
        void Put(int32_t index, bool isIn) const;
        void Refresh() const;
        bool IsEmpty() const;
    };
    void FindLayers();
    void SetBlinkStateVisuals(bool isBlinking);
    void SetBlinkMaterialOffset(float share);

    Layer _missing, _present, _highlighted, _blinking; // found at the first set-up
    Handle<Material> _blinkMaterial;                   // its own copy
    Vector4 _blinkTextureTransform;
    float m_currentBlinkTime = 0;
    bool _blinkEnable = false, _isBlinking = false;
    BOOST_DESCRIBE_CLASS(UISegmentedCardWidget, (UiBehaviour),
                         (UnavaliblePartsImage, AvaliblePartsImage, HiglightPartsImage, BlinkPartsImage, BorderImage,
                          BlinkHolder),
                         (), ())
};

} // namespace orvanta
