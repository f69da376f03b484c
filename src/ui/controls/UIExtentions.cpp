/*
 * Turns UI elements grey and back. Texts have a switch of their own; for other graphics a
 * UIMaterialHolder is added beside the graphic, swaps in a grey material, and gives it up when
 * destroyed. The live holder itself is the record of being grey, so repeated calls change nothing.
 */
#include "ui/controls/UIExtentions.h"

#include "config/Feature.h"
#include "engine/draw/Material.h"
#include "engine/draw/shaders/Shader.h"
#include "engine/scene/Fields.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/RawImage.h"
#include "ui/controls/ZO_Btn.h"
#include "ui/graphics/UILineRenderer.h"
#include "ui/text/ZoText.h"

namespace orvanta {

static const Registered<UIMaterialHolder> registered;

UIMaterialHolder::~UIMaterialHolder() = default;

static void SetGraphicGray(Component* graphic, bool isGray) {
    if (!graphic) return;
    UIMaterialHolder* holder = graphic->GetComponent<UIMaterialHolder>();
    // A holder that was told to go no longer counts, even if it is still attached, so greying
    // again right away adds a new one.
    const bool isHeld = holder && !holder->IsDestroyed();
    if (isGray && !isHeld)
        graphic->GetSceneObject().AddComponent<UIMaterialHolder>().Initialize();
    else if (!isGray && isHeld)
        holder->Destroy();
}

static void SetTextsGray(const Component& button, bool isGray) {
    for (ZoText* text : button.GetSceneObject().GetComponentsBelow<ZoText>(Search::WithInactive))
        text->SetGrayScale(isGray);
}

void UIExtentions::SetGrayScaleOfAll(const SceneObject& root, bool isGray) {
    // Images and texts on a button can be reached twice, through the button and by themselves; the
    // second call finds them done.
    for (UiBehaviour* part : root.GetComponentsBelow<UiBehaviour>(Search::ActiveOnly)) SetGrayScale(part, isGray);
}

void UIExtentions::SetGrayScale(Component* element, bool isGray) {
    if (!element) return;
    const std::type_info& type = typeid(*element);
    if (type == typeid(ZoText)) {
        static_cast<ZoText*>(element)->SetGrayScale(isGray);
    } else if (type == typeid(ZO_Btn)) {
        auto& button = static_cast<ZO_Btn&>(*element);
        // Inactive images are included, so those shown later match the button.
        for (Image* image : button.GetSceneObject().GetComponentsBelow<Image>(Search::WithInactive))
            SetGraphicGray(image, isGray);
        SetTextsGray(button, isGray);
        // Greying also blocks the button, but only if both its own setting and the feature ask for
        // it.
        if (button.ControlInteractableByGrayscale && Feature::GoogleFeaturing()) button.SetInteractable(!isGray);
    } else if (type == typeid(Button)) {
        auto& button = static_cast<Button&>(*element);
        // A plain button greys its target graphic and its texts, not its other images.
        SetGraphicGray(button.TargetGraphic().Get(), isGray);
        SetTextsGray(button, isGray);
    } else if (type == typeid(Image) || type == typeid(RawImage)) {
        SetGraphicGray(element, isGray);
    }
}

static UIGrayscaleSourceMaterialHolder* Source() {
    static Handle<UIGrayscaleSourceMaterialHolder> source;
    // Loaded on first use, and tried again on later calls for as long as it is not there.
    if (!source)
        source =
            Resources::Load<UIGrayscaleSourceMaterialHolder>(UIMaterialHolder::GRAYSCALE_SOURCE_MATERIAL_ASSET_NAME);
    return source.Get();
}

// Returns false without a graphic and may then be called again. If the source or the graphic's
// material is missing, no copy is made, yet the holder counts as initialized.
bool UIMaterialHolder::Initialize() {
    if (_initialized) return true;
    _target = GetComponent<MaskableGraphic>();
    if (!_target) return false;
    const UIGrayscaleSourceMaterialHolder* source = Source();
    const Handle<Material> own = _target->GetMaterial();
    if (source && source->SourceMaterial && own) {
        static const int32_t gradient = Shader::PropertyId("_GradientTex");
        // Copying the graphic's own material leaves the shared one untouched; only the shader and
        // the gradient texture come from the source.
        _grayScaledMaterial = own->Copy();
        _grayScaledMaterial->SetName(own->Name() + std::string(GRAYSCALE_MATERIAL_POSTFIX));
        _grayScaledMaterial->SetShader(source->SourceMaterial->GetShader());
        _grayScaledMaterial->SetTexture(gradient, source->SourceMaterial->GetTexture(gradient));
    }
    _target->SetMaterial(_grayScaledMaterial);
    return _initialized = true;
}

void UIMaterialHolder::Restore() {
    // Runs once, though both Destroy and OnRemoved lead here.
    if (std::exchange(_isDestroyed, true)) return;
    if (_target) _target->SetMaterial(nullptr);
    DestroyObject(_grayScaledMaterial);
}

void UIMaterialHolder::Destroy() {
    // Restoring first gives the graphic its look back at once, whenever the component itself is
    // removed.
    Restore();
    DestroyObject(this);
}

} // namespace orvanta
