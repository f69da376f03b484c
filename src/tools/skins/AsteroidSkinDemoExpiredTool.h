#pragma once

#include "tools/skins/AsteroidBuyTool.h"

namespace orvanta {

class AsteroidSkinWidgetModel;
class UIFormMessageBox;

class AsteroidSkinDemoExpiredTool : public AsteroidBuyTool { // tells that the trial of a land is over
public:
    static Ref<AsteroidSkinDemoExpiredTool> Create(MapView* view, Ref<AsteroidSkinWidgetModel> skin,
                                                   bool restartOnCancel);
    AsteroidSkinDemoExpiredTool(MapView* view, Ref<AsteroidSkinWidgetModel> skin, bool restart);
    ~AsteroidSkinDemoExpiredTool() override;
    void BackHandler() override { NoClicked(); }
    void Destroy(bool stopAllJobs) override;

protected:
    void AddAllForms() override;

private:
    void SetupFormMessageBox(UIFormMessageBox& form);
    void NoClicked();

    Ref<AsteroidSkinWidgetModel> _skin;
    bool _restart;
};

} // namespace orvanta
