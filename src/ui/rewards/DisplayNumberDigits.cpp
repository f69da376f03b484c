/*
 * Splits a number into decimal digits and lays their objects out from right to left, then shifts
 * the whole row to centre it. SetNumber redraws at once, while a Number written directly is
 * noticed in the next OnFrame.
 */
#include "ui/rewards/DisplayNumberDigits.h"

#include "engine/draw/Mesh.h"
#include "engine/draw/Sprite.h"
#include "engine/scene/Fields.h"
#include "engine/ui/Image.h"

namespace orvanta {

static const Registered<Digits3DSettings> settings;
static const Registered<Digits3DMeshList> meshes;
static const Registered<Digits3DSpriteList> sprites;
static const Registered<DisplayNumberDigits> registered;

static void SetLocalX(Transform& transform, float x) {
    const Vector3 place = transform.LocalPosition();
    transform.SetLocalPosition({x, place.y, place.z});
}

DisplayNumberDigits::~DisplayNumberDigits() = default;

void DisplayNumberDigits::OnFrame() {
    if (Number != m_numberCache || AlwaysUpdate) UpdateNumber();
}

void DisplayNumberDigits::SetNumber(int32_t number) {
    Number = number;
    UpdateNumber();
}

void DisplayNumberDigits::UpdateNumber() {
    const double largest = std::pow(10.0, double(Digits.size())) - 1;
    // The clamped value is written back to Number too: with two digits 150 becomes 99, and a
    // negative number becomes 0.
    m_numberCache = Number = int32_t(std::clamp<double>(Number, 0, largest));
    float width = 0;
    int32_t rest = Number, right = 0;
    for (int32_t i = 0; i < std::ssize(Digits); ++i, rest /= 10) {
        // Leading zeros are hidden, except in the lowest MaxDigitForceShowZero places; the default
        // of 1 keeps a single "0" for zero.
        const bool isShown = rest > 0 || i < MaxDigitForceShowZero;
        Digits[i]->GetSceneObject().SetActive(isShown);
        if (!isShown) continue;
        const int32_t value = rest % 10;
        const float own = Digits3DSettings->DigitWidth[value];
        width += own + (i > 0 ? Spacing + Digits3DSettings->GetKerning(value, right) : 0);
        SetDigit(*Digits[i], value);
        // The row grows leftwards from 0. For 12, with the default widths and no spacing or
        // kerning, the 2 stands at 0.225 - 0.45 = -0.225 and the 1 at 0.15 - 0.75 = -0.6; the
        // shift at the end is 0.375.
        SetLocalX(*Digits[i], own / 2 - width);
        right = value;
    }
    SetLocalX(Tr ? *Tr : GetTransform(), width / 2);
}

void DisplayNumberDigits::SetDigit(Transform& digit, int32_t value) const {
    if (auto* mesh = meshList ? digit.GetComponent<MeshFilter>() : nullptr) mesh->SetMesh(meshList->Meshes[value]);
    if (auto* image = spriteList ? digit.GetComponent<Image>() : nullptr) image->SetSprite(spriteList->Sprites[value]);
}

} // namespace orvanta
