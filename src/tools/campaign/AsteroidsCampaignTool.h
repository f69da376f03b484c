/*
 * Declares the root tool of a map of asteroids: raycast hits and object touches come in through
 * private handlers, and forms are passed by reference to the setup methods. Back and leaving for
 * home share one path, ReturnHomeHandler. The virtual hooks let a subclass replace or drop parts
 * of the map, while the static helpers take a ToolBase and so need no instance of this class.
 */
#pragma once

#include "tools/chain/ToolBase.h"

namespace orvanta {

enum class BuilderMode : int32_t;
class Asteroid;
class BuilderMapView;
class CameraModeChangeHelper;
class Changes;
class CustomAsteroidMapObject;
class DeepIntegrationObject;
class UIFormCampaignAsteroidsButtons;
class UIFormShield;
class UIFormUnitsLimit;

// The root tool of the asteroid map. It turns touches into selections and commands, and leads home.
class AsteroidsCampaignTool : public ToolBase {
public:
    AsteroidsCampaignTool(MapView* view, CameraModeChangeHelper& cameraModeChangeHelper);
    ~AsteroidsCampaignTool() override;
    Task<> SetupTool(CancellationToken cancellationToken) override;
    void Destroy(bool stopAllJobs) override;
    CameraMode GetToolCameraMode() const override;
    void BackHandler() override { ReturnHomeHandler(); }
    void ReturnHomeHandler();
    // The black hole map overrides this with an empty body, so a caller can't count on anything
    // being saved.
    virtual void SaveAsteroidDataAndShowEffects();
    void DeselectLastSelectedObject();
    void SelectObj(MapObject& obj); // as a tap on it does

    // They leave a step for the home base, and go there.
    static void MoveToObj(ToolBase& map, MapObject* obj, bool select);
    static void ActivateShip(ToolBase& map);
    void OkMessageBoxHandler(const UIEventArgs& args);
    void BuildHarvester();

    // The bar of a selected asteroid shares these.
    static std::string CenterLevelRefusal(const MapObject& obj);
    // Being static, it works through the tool it is given, so a tool outside this class can ask
    // the same question.
    static void AskToChangeBase(ToolBase& tool, Callback<void()> yes);
    static void ChangeBase(ToolBase& tool, MapObject& obj);
    void RunClickOf(const Ref<Asteroid>& asteroid);

    // ---- The HUD (AsteroidsCampaignTool.Hud.cpp)

    static Ref<Dictionary> RestPointsHelpParams();
    void UpdateBattleLogAndScanButton();
    void BuilderTimerHandler() override;
    void OnChildRemoved() override;
    // A new battery level runs the whole update again, so that method must bear repeated calls.
    void OnBatteryLevelChanged() override { UpdateBattleLogAndScanButton(); }

protected:
    // Lets a subclass choose the builder mode, which the public constructor doesn't offer.
    AsteroidsCampaignTool(MapView* view, CameraModeChangeHelper& cameraModeChangeHelper, BuilderMode mode);
    void Initialize() override;
    void AddForm(std::string_view name) override;
    void AddAllForms() override;
    // The flag picks between subscribing and unsubscribing, so an override has to cover the same
    // events for both values.
    virtual void ListenToCustomAsteroidObjects(bool listen);
    virtual void ListenToGalacticPortObject(bool listen);
    virtual void DeselectCustomAsteroidObjects();
    BuilderMapView* Base() const;

    // Not owned: the helper must outlive the tool.
    CameraModeChangeHelper& _cameraModeChangeHelper;

private:
    void Listen(bool listen) override;
    void OnGalacticPortCreated();
    void FocusNextCampaignAsteroid();
    void CreateAndShowArrow(const MapObject& obj);
    Task<> PointToAsteroid();
    void ArrowClicked();
    Task<> AsteroidsEffectRoutine(std::vector<Ref<Asteroid>> asteroids);

    void AnyTouchHandler() { _anyTouchHappened = true; }
    void OnRaycastHit(const Ray& ray, float distance);
    void ObjTouchedHandler(MapObject& obj);
    void OnAsteroidTouchEventHandler(CustomAsteroidMapObject& object);
    void AsteroidOnClickHandler(MapObject& obj);
    Task<> ClickAsteroid(Ref<Asteroid> asteroid);
    void AsteroidOnButton2ClickHandler();
    void ChangeBaseHandler();
    void OnGoToEventHandler(DeepIntegrationObject& partner);
    void OnTasksEventHandler(DeepIntegrationObject& partner);
    void OnDeepIntegrationConnet(const std::string& game);
    void OnGalacticPortOpenEventHandler();
    static void GoHomeAnd(ToolBase& map, std::string_view step, Ref<Dictionary> params, float delay);

    void SetupFormCampaignAsteroidsButtons(UIFormCampaignAsteroidsButtons& form);
    void SetupFormUnitsLimit(UIFormUnitsLimit& form);
    void SetupFormShield(UIFormShield& form);
    void UpdateStarBonus();
    void RefreshRestPoints();
    void OnModelChanged(const Changes& changes);
    void UpdateUnderShieldScanCounter();
    void BattleLogClickedHandler();
    void GetBonusButtonClickedEventHandler();
    // The returned Ref is a temporary that lasts until open_popup returns, which is why its raw
    // pointer can be passed here.
    void RestPointsClickedEventHandler() { open_popup(RestPointsHelpParams().get()); }
    void OnShipForPopupHandler();
    void OnArmyForPopupHandler();
    void ArmyManahemenyHandler() { ShowArmyManagementTool(); }
    void OpenShieldHandler() { OpenShopCategoryInternal(ShopCategory::Shield, {}); }

    // Static, so it belongs to the whole run of the program: a tool built later, subclasses
    // included, finds the value an earlier one left.
    static inline bool _firstTimeOpened = true; // The stars that were there at the start do not fly in.
    Task<> _arrowJob, _asteroidsEffectsJob;
    bool _anyTouchHappened = false, _subscribedToGalacticPortObject = false;
    // Empty until something is set, so test it before use.
    Ref<MapObject> _selectedObject;
    Ref<Asteroid> _asteroidClicked;
    // Names BuildHarvester for Boost.Describe, so renaming the method means changing this list
    // too.
    BOOST_DESCRIBE_CLASS(AsteroidsCampaignTool, (ToolBase), (BuildHarvester), (), ())
};

} // namespace orvanta
