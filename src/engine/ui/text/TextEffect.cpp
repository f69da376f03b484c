/*
 * Runs a timed colour and, if asked for, a wave over the characters of a text. Play sets the clock
 * to zero and enters the effect in a shared list, and StepAll moves the clock of each living entry
 * on by unscaled time and has the text redrawn. Touch reads that clock to answer for a single
 * character. Stop takes the effect out of the list again.
 */
#include "engine/ui/text/TextEffect.h"

#include "engine/base/tasks/Time.h"
#include "engine/scene/Fields.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/RectTransform.h"

namespace orvanta {

static const Registered<TextEffect> registered;

namespace {

std::vector<Handle<TextEffect>>& Playing() {
    static std::vector<Handle<TextEffect>> effects;
    return effects;
}

} // namespace

void TextEffect::Play() {
    _elapsed = 0;
    // Entered once only, or a second Play while running would make StepAll count its time twice.
    if (!_isPlaying) Playing().push_back(this);
    _isPlaying = true;
    Redraw();
}

void TextEffect::Stop() {
    if (!_isPlaying) return;
    _isPlaying = false;
    std::erase(Playing(), Handle<TextEffect>(this));
    Redraw();
}

void TextEffect::EngineSwitched(bool on) {
    UiBehaviour::EngineSwitched(on);
    if (on && AutoPlay) Play();
    if (!on) Stop();
}

void TextEffect::Redraw() {
    if (Graphic* text = Rectangle().GetParts().Drawn) text->SetVerticesDirty();
}

// One character after the other, each for its share of the duration; the last one ends with it.
bool TextEffect::Touch(int32_t character, int32_t count, Color& color, float& lift) const {
    const float share = std::clamp(CharacterDurationRatio, 0.01f, 1.0f);
    // With 5 characters and a share of 0.5 the starts are 0, 0.125, 0.25, 0.375 and 0.5.
    const float start = count > 1 ? float(character) / float(count - 1) * (1 - share) : 0;
    const float progress = (_elapsed / std::max(0.01f, DurationInSeconds) - start) / share;
    if (progress < 0 || progress > 1) return false;
    const Color tint = Colors.Evaluate(progress);
    color = Mix == 0 ? color * tint : Color{tint.r, tint.g, tint.b, tint.a * color.a};
    if (Kind == 1) lift = std::sin(progress * Maths::Pi) * Amplitude;
    return true;
}

void TextEffect::StepAll() {
    // A copy, because Stop erases from the shared list inside the loop.
    const std::vector<Handle<TextEffect>> playing = Playing();
    for (const Handle<TextEffect>& handle : playing) {
        TextEffect* effect = handle.Get();
        if (!effect) continue;
        effect->_elapsed += Time::UnscaledDelta();
        if (effect->_elapsed >= effect->DurationInSeconds) {
            if (!effect->Repeat) {
                effect->Stop();
                continue;
            }
            effect->_elapsed = std::fmod(effect->_elapsed, std::max(0.01f, effect->DurationInSeconds));
        }
        effect->Redraw();
    }
    std::erase_if(Playing(), [](const Handle<TextEffect>& effect) { return !effect; });
}

} // namespace orvanta
