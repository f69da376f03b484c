#pragma once

#include "platform/social/SocialConnectionHelper.h"
#include "tools/chain/ToolBase.h"

namespace orvanta {

class UIFormSocialConnect;

class SocialConnectTool : public ToolBase { // asks the player to connect an account, or says that this has failed
public:
    using FormType = SocialConnectFormType;

    static Ref<SocialConnectTool> Create(MapView* view, FormType formType);
    SocialConnectTool(MapView* view, FormType formType, SocialConnectionHelper& socialConnectionHelper);

protected:
    void AddAllForms() override;

private:
    void SetupFormSocialConnect(UIFormSocialConnect& form);
    void OnLeftButton();
    void OnRightButton();

    FormType _formType;
    SocialConnectionHelper& _socialConnectionHelper;
};

} // namespace orvanta
