/*
 * Sets the guest login text by locale, and ticks or clears the boxes of the terms form.
 */
#include "ui/profile/KakaoForms.h"

#include "core/services/StaticDependenciesHolder.h"
#include "engine/scene/Fields.h"
#include "localisation/LocaleManager.h"
#include "ui/forms/UIEventArgs.h"
#include "ui/text/ZoText.h"

namespace orvanta {

static const Registered<UIFormKakaoLogin> login;
static const Registered<UIFormKakaoPrivacyTerms> terms;

UIFormKakaoLogin::~UIFormKakaoLogin() = default;

void UIFormKakaoLogin::OnStart() {
    UIForm::OnStart();
    // Only the exact locale "en" gets English; any other, such as "fr", gets the Korean text.
    const bool isEnglish = StaticDependenciesHolder::LocaleManager->CurrentLocale() == "en";
    loginText->SetText(isEnglish ? "GUEST LOGIN" : "게스트 로그인");
}

void UIFormKakaoPrivacyTerms::Tick(bool& state, const Handle<SceneObject>& on, const Handle<SceneObject>& off,
                                   const UIAction<>& action) {
    // The state changes first, so that both objects and the event carry the new value.
    state = !state;
    SetShown(on, state);
    SetShown(off, !state);
    InvokeUIAction(action, New<UIEventArgsWithObj>(this, Value(state)));
}

} // namespace orvanta
