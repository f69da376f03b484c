/*
 * Runs the loading screen: a progress bar, hints, a support button and three ships that fly in.
 * OnEnable() picks the ships and starts loading them, and OnFrame() moves everything on from
 * there. Loading code sets a target through SetTargetValue(); each frame brings value nearer to
 * it, and the bar and the two side ships are drawn from that. The texts wait for EnableText(), and
 * the logo for the first ship. OnDisable() releases the ships and lets Initialize() run again the
 * next time.
 */
#include "ui/loading/UIFormPreloader.h"

#include "assets/resources/LoadingProgressState.h"
#include "config/HintsStrings.h"
#include "core/log/zoLog.h"
#include "core/services/StaticDependenciesHolder.h"
#include "core/settings/PlatformHelper.h"
#include "core/tasks/zoTimer.h"
#include "engine/base/Random.h"
#include "engine/base/text/Format.h"
#include "engine/motion/Tweens.h"
#include "engine/scene/Fields.h"
#include "engine/ui/Image.h"
#include "engine/ui/RectTransform.h"
#include "localisation/L10N.h"
#include "localisation/LocaleManager.h"
#include "platform/account/ZoIdWebGLLibHelper.h"
#include "ui/controls/ZO_Btn.h"
#include "ui/dialogs/SplashScreenUtilities.h"
#include "ui/text/ZoText.h"

namespace orvanta {

static const Registered<UIFormPreloader> registered;

// The speed shrinks by this factor each frame, within the two bounds. From 0.5 it takes about 229
// frames to come down to 0.2, so a bar that gets no new target creeps more and more slowly.
constexpr float reductionFactor = 0.996f, minSpeed = 0.2f, maxSpeed = 0.5f;
constexpr int32_t ShipCode = 90107;
constexpr std::array<std::string_view, 6> SideShips{"90100_asterion", "90100_epsilon", "90100_navi",
                                                    "90100_proxima",  "90100_sirius",  "90100_zaurak"};

UIFormPreloader::UIFormPreloader() = default;
UIFormPreloader::~UIFormPreloader() = default;

void UIFormPreloader::Construct(ZoIdWebGLLibHelper& zoIdWebGLLibHelper) {
    _zoIdWebGLLibHelper = &zoIdWebGLLibHelper;
}

// ---- Its life

void UIFormPreloader::OnStart() {
    UIForm::OnStart();
    ShowSupportButton(false);
}

void UIFormPreloader::OnEnable() {
    UIForm::OnEnable();
    // Starts at double size; OnFrame() shrinks it to 1 once a ship has been loaded.
    if (LogoRectTransform) LogoRectTransform->SetLocalScale({2, 2, 2});
    const int32_t left = Random::Range(0, int32_t(SideShips.size()));
    // It counts the steps to another ship.
    const int32_t other = Random::Range(1, int32_t(SideShips.size()));
    // The step is 1 to 5 among six ships, so the two sides never get the same one. With left at 4
    // and a step of 3, (4 + 3) % 6 gives 1: sirius and epsilon.
    OnEnableShips(std::string(SideShips[left]), std::string(SideShips[(left + other) % SideShips.size()])).Forget();
    ControlTStoreGUI();
    EnableProgressAndHints();
}

void UIFormPreloader::OnDisable() {
    UIForm::OnDisable();
    _preloader_inited = false;
    if (EnableShips) ReleaseShips();
}

void UIFormPreloader::OnRemoved() {
    UIForm::OnRemoved();
    for (const Ship* ship : {&_left, &_center, &_right})
        if (ship->Arrival) ship->Arrival->Kill();
}

void UIFormPreloader::Initialize() {
    // OnFrame() calls this every frame, but only the first call after the form was enabled gets
    // past here.
    if (std::exchange(_preloader_inited, true)) return;
    ShowHideText(_fontLoaded);
    // The wait may end after the form is gone, so the callback holds a Handle and tests it.
    zoTimer::Wait(ShowSupportButtonDelay, [self = Handle<UIFormPreloader>(this)] {
        if (self) self->ShowSupportButton(true);
    });
}

void UIFormPreloader::OnFrame() {
    Initialize();
    if (_shipLoaded && LogoRectTransform) {
        // Covers a share of the way that is left: 6% in a frame of 0.02 s. The clamp makes a frame
        // longer than a third of a second land on the goal and not beyond it.
        const float share = std::clamp(Time::Delta() * 3, 0.0f, 1.0f);
        LogoRectTransform->SetAnchoredPosition(Lerp(LogoRectTransform->AnchoredPosition(), LogoPosition, share));
        LogoRectTransform->SetLocalScale(Lerp(LogoRectTransform->LocalScale(), {1, 1, 1}, share));
    }
    // With value 0.5, a target of 1, a speed of 0.5 and a frame of 0.02 s, the share is 0.01 and
    // value becomes 0.505.
    value += (targetValue - value) * std::clamp(Time::SmoothDelta() * _currentSpeed, 0.0f, 1.0f);
    SetProgressWidth();
    _currentSpeed = std::clamp(_currentSpeed * reductionFactor, minSpeed, maxSpeed);
}

// ---- Progress

void UIFormPreloader::SetTargetValue(float newValue) {
    _currentSpeed = progressSpeed;
    // A target behind the bar is ignored, so it does not run backwards, but the speed is renewed
    // all the same.
    if (newValue >= value) targetValue = newValue;
}

void UIFormPreloader::SetProgressWidth() {
    // A pause stops only the drawing. OnFrame() still moves value, so the bar jumps ahead when the
    // pause ends.
    if (PauseProgress) return;
    value = std::clamp(value, 0.0f, 1.0f);
    if (progress) progress->SetFillAmount(value);
    // The side ships set off once both have arrived. They gain at most 0.003 a frame and never
    // pass the bar, so the whole way takes at least 334 frames.
    if (_left.Moved && _right.Moved) shipValue = std::min(value, shipValue + 0.003f);
    MoveShip(_left, LeftShipStartPosition, LeftShipEndPosition);
    MoveShip(_right, RightShipStartPosition, RightShipEndPosition);
}

void UIFormPreloader::MoveShip(const Ship& ship, const Vector3& from, const Vector3& to) const {
    // Until the ship has arrived its tween moves it, and the two must not both set the position.
    if (ship.Moved && ship.Object) ship.Object->GetTransform().SetLocalPosition(Lerp(from, to, shipValue));
}

void UIFormPreloader::ResetPreloader() {
    // Both are set, so the bar stands still at the start until a new target comes.
    value = targetValue = START_VAL;
    _previousTime = Time::Real();
    ShowProgress();
}

void UIFormPreloader::ReloadData() {
    // The target is kept, unlike in ResetPreloader(): the bar empties at once, if not paused, and
    // climbs to the same target again.
    value = 0;
    SetProgressWidth();
    _currentSpeed = progressSpeed;
}

void UIFormPreloader::SetProgressElementsVisibility(bool visible) {
    _progressElementsVisibility = visible;
    SetShown(progress, visible);
}

void UIFormPreloader::Log(PreloaderState state) {
    const float now = Time::Real();
    zoLog::Info(this, Format("[LOADER] Last state {0} -> interval: {1}. New state: {2}", _previousState,
                             now - _previousTime, state));
    _previousTime = now;
    _previousState = state;
}

// ---- Texts and buttons

static const std::vector<std::string>* HintsOf(std::string_view locale) {
    const auto* hints = GlobalConstants::HintsStrings::Hints().Find(std::string(locale));
    // An empty list counts as a missing one, so callers have a single null check for both.
    return hints && !hints->empty() ? hints : nullptr;
}

std::string UIFormPreloader::GetLocaleByHintsCheck() {
    const LocaleManager* locales = StaticDependenciesHolder::LocaleManager.Get();
    const std::string locale = locales ? locales->GetPrefsOrCurrentSystemLanguage() : "en";
    return HintsOf(locale) ? locale : "en";
}

std::string UIFormPreloader::GetRandomHint(std::string_view locale) {
    const std::vector<std::string>* hints = HintsOf(locale);
    if (!hints) hints = HintsOf("en");
    // The upper end is not included. Of 10 hints a mobile platform picks from 0 to 9, and the
    // others from 0 to 8.
    if (!hints) return "";
    // The last one tells of four fingers on the screen.
    return (*hints)[Random::Range(0, int32_t(hints->size()) - !PlatformHelper::IsMobilePlatform())];
}

void UIFormPreloader::SetLoadingText(std::string_view text) {
    if (loadingText) loadingText->SetText(text);
}

void UIFormPreloader::RefreshHint() {
    if (hintText) hintText->SetText(GetRandomHint(GetLocaleByHintsCheck()));
}

void UIFormPreloader::EnableText() {
    // Remembered, so that Initialize() shows the texts at once when the form is enabled again.
    _fontLoaded = true;
    ShowHideText(true);
}

void UIFormPreloader::ShowHideText(bool state) {
    SetShown(loadingText, state);
    SetShown(helpText, state);
    SetShown(SupportButonText, state);
    if (state) RefreshHint();
    SetShown(hintText, state);
    SetShown(hintBack, state);
}

void UIFormPreloader::ShowCancelButton() {
    SetShown(CancelButton, true);
}

void UIFormPreloader::HideCancelButton() {
    SetShown(CancelButton, false);
}

void UIFormPreloader::ShowSupportButton(bool show) {
    if (!SupportButton || !SupportButonText) return;
    SupportButonText->SetText(L10N::GetLocalizedL10NInfo("qvm_support"));
    // The button is withheld only on the WebGL platform, and only if the helper is there and says
    // that support dialogs are disabled.
    const bool isAllowed = !PlatformHelper::IsZoIdWebGlPlatform() || !_zoIdWebGLLibHelper ||
                           !_zoIdWebGLLibHelper->SupportDialogsDisabled();
    SetShown(SupportButton, show && isAllowed);
}

void UIFormPreloader::ControlTStoreGUI() {
    if (tstoreGracIcon) tstoreGracIcon->SetActive(PlatformHelper::currentPlatform() == Platforms::tstore);
}

// ---- Ships

void UIFormPreloader::ShipArrived(Ship& ship, SceneObject* object, const Vector3& to, float seconds) {
    ship.Object = object;
    // Set even when no object came, so that the logo still goes to its place if a ship could not
    // be had.
    _shipLoaded = true;
    if (!object) return;
    ship.Arrival = Tweens::LocalMove(object->GetTransform(), to, seconds);
    // ship is a field of the form, so it may be touched only after self has proved that the form
    // still exists.
    ship.Arrival->OnComplete([self = Handle<UIFormPreloader>(this), &ship] {
        if (self) ship.Moved = true;
    });
}

Task<> UIFormPreloader::OnEnableShips(std::string left, std::string right) {
    // Keeps the form alive while the coroutine waits, since the code after co_await uses its
    // fields.
    Ref self(this);
    if (!EnableShips) co_return;
    const CancellationToken token = DestroyToken();
    const auto setup = [&](std::string name, const Vector3& position, const Vector3& rotation,
                           Callback<void(SceneObject*)> arrived) -> Task<> {
        return SplashScreenUtilities::SetupShip(true, false, false, ShipCode, std::move(name), {position, rotation},
                                                token, std::move(arrived));
    };
    std::vector<Task<>> ships;
    // A side ship flies in two stages: its tween brings it to the start position, and then
    // MoveShip() takes it on with the progress. The centre ship goes straight to its end in one
    // second and is not moved by progress.
    ships.push_back(setup(std::move(left), LeftShipInstStartPosition, LeftShipRotation,
                          [this, self](SceneObject* ship) { ShipArrived(_left, ship, LeftShipStartPosition, 2); }));
    ships.push_back(setup(std::to_string(ShipCode), CenterShipStartPosition, CenterShipRotation,
                          [this, self](SceneObject* ship) { ShipArrived(_center, ship, CenterShipEndPosition, 1); }));
    ships.push_back(setup(std::move(right), RightShipInstStartPosition, RightShipRotation,
                          [this, self](SceneObject* ship) { ShipArrived(_right, ship, RightShipStartPosition, 3); }));
    co_await WhenAll(std::move(ships));
    // If the form was destroyed while the ships were loading, those that came in are given back
    // here.
    if (token.IsCancelled()) ReleaseShips();
}

void UIFormPreloader::ReleaseShips() {
    for (Ship* ship : {&_left, &_center, &_right})
        if (ship->Object) SplashScreenUtilities::ReleaseShip(ship->Object.Get(), false);
}

} // namespace orvanta
