/*
 * Sweeps a band of light over a graphic by lending it a shine material for the time of the effect.
 * A time of -1 means idle; Play sets it to 0, OnFrame advances it, and Show turns it into shader
 * values. Stop hands the former material back.
 */
#include "ui/motion/UIShiny.h"

#include "engine/base/tasks/Time.h"
#include "engine/draw/Material.h"
#include "engine/draw/shaders/Shader.h"
#include "engine/scene/Fields.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/RectTransform.h"

namespace orvanta {

static const Registered<UIShiny> registered;

UIShiny::~UIShiny() = default;

void UIShiny::OnEnable() {
    if (PlayOnEnable) Play();
}

void UIShiny::OnDisable() {
    Stop();
}

void UIShiny::Play() {
    _time = 0;
    Show(0);
}

void UIShiny::Stop() {
    _time = -1;
    if (!_material) return;
    Graphic* graphic = GetComponent<Graphic>();
    // A material that someone else has set in the meantime is left alone.
    if (graphic && graphic->GetMaterial() == _material) graphic->SetMaterial(_former);
    DestroyObject(std::exchange(_material, {}));
    _former = {};
}

void UIShiny::OnFrame() {
    if (!IsPlaying()) return;
    _time += Time::UnscaledDelta();
    // With Duration 1 and Pause 2 the band moves for one second, rests at place 1 until the third,
    // then starts again.
    if (_time >= Duration + Pause) {
        if (Pause <= 0) return Stop();
        _time = 0;
    }
    Show(std::min(_time / Duration, 1.0f));
}

void UIShiny::Show(float place) {
    Graphic* graphic = GetComponent<Graphic>();
    const Canvas* canvas = graphic ? graphic->GetCanvas() : nullptr;
    if (!canvas) return;
    // Only the first call stores the former material; a replay in mid-sweep would otherwise store
    // the shine itself.
    if (!_material) {
        const Handle<Shader> shader = Shader::Find("Interface/Shine");
        if (!shader) return;
        _former = graphic->GetMaterial();
        _material = Material::Make(shader);
        graphic->SetMaterial(_material);
    }
    // Measured anew on each call, so the band follows a graphic that moves or is resized.
    std::array<Vector3, 4> corners;
    Rectangle().GetWorldCorners(corners);
    const Vector3 low = canvas->GetTransform().ToLocalPoint(corners[0]);
    const Vector3 high = canvas->GetTransform().ToLocalPoint(corners[2]);
    static const int32_t box = Shader::PropertyId("_ShineBox"), placeId = Shader::PropertyId("_ShinePlace"),
                         strength = Shader::PropertyId("_ShineStrength");
    _material->SetVector(box, {low.x, low.y, high.x - low.x, high.y - low.y});
    _material->SetFloat(placeId, place);
    _material->SetFloat(strength, effectFactor);
}

} // namespace orvanta
