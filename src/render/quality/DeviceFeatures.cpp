/*
 * Turns a dictionary of device settings into the static switches of DeviceFeatures and into calls
 * on the quality, graphics, camera and pool objects. SetFeatures wraps the dictionary in Settings,
 * whose typed readers throw on a wrong type, and runs five steps over it; what was applied before
 * an exception stays applied. The other part gathers facts about the device, and GetSystemInfo
 * stops giving them once SetFeatures has received a dictionary.
 */
#include "render/quality/DeviceFeatures.h"

#include "assets/bundles/MaterialsHolder.h"
#include "config/GlobalConstants.h"
#include "core/collections/DictionaryUtils.h"
#include "core/collections/EnumUtils.h"
#include "core/log/LogSecrets.h"
#include "core/log/zoLog.h"
#include "core/services/StaticDependenciesHolder.h"
#include "core/settings/DeviceUtils.h"
#include "core/settings/PlatformHelper.h"
#include "engine/base/Error.h"
#include "engine/base/text/Format.h"
#include "engine/base/text/Json.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Screen.h"
#include "features/campaign/GlobalMapViewMgr.h"
#include "model/world/LibModel.h"
#include "platform/prefs/PlayerPrefsManager.h"
#include "render/managers/SceneRenderMgr.h"
#include "render/pools/ObjectsPool.h"
#include "render/quality/GraphicSettingsMgr.h"
#include "render/quality/QualityManager.h"
#include "ui/forms/UIScreenshoter.h"
#include "ui/text/MobileKeyboard.h"
#include "visuals/buildings/SceneChessViewController.h"
#include "visuals/camera/CameraDragControl.h"
#include "visuals/camera/CameraHeightControl.h"
#include "visuals/camera/GameCamera.h"
#include "visuals/camera/TouchControl.h"

namespace orvanta {

Handle<MaterialsHolder> DeviceFeatures::MatHolder;

float DpiHelper::Dpi() {
    const float dpi = Screen::Dpi();
    return dpi > 0 ? dpi : DefaultScreenDpiValue;
}

// Only the presence of the key counts, whatever value is stored under it.
bool DeviceFeatures::IsLowMemoryInSavedState() {
    return StaticDependenciesHolder::StoredPrefsManager->HasKey(GlobalConstants::LowMemoryPrefsKey);
}

std::optional<DeviceFeatures::SystemInformation> DeviceFeatures::GetSystemInfo() {
    return FullDeviceStatsReceived ? std::nullopt : std::optional(GetSystemInfoWithAdditinalData());
}

DeviceFeatures::SystemInformation DeviceFeatures::GetSystemInfoWithAdditinalData() {
    SystemInformation facts = DeviceUtils::GetSystemInfo();
    if (IsLowMemoryInSavedState()) {
        facts.Set(GlobalConstants::LowMemoryPrefsKey, "true");
    }
    if (PlatformHelper::IsAnyAndroid()) {
        facts.Set("keyboard", AndroidKeyboard::GetCurrentIME());
    }
    // ScreenDpi puts the default in place of a reading of zero or less, so a device that reports 0
    // is described with 300.
    facts.Set("dpi", Format("{0}", ScreenDpi()));
    return facts;
}

namespace {

class Settings { // a value of another type than expected is an error
public:
    explicit Settings(const Dictionary& values) : _values(values) {}

    // An absent key gives the default. A key that is present but can't be read as a bool gives an
    // empty optional, on which Typed throws, so the default never hides a wrong type. Int works
    // the same way.
    bool Bool(std::string_view key, bool missing) const {
        return Typed(key, _values.Contains(key) ? _values[key].AsBool() : std::optional(missing));
    }
    int32_t Int(std::string_view key, int32_t missing) const {
        return Typed(key, _values.Contains(key) ? _values[key].AsInt() : std::optional(missing));
    }
    // A none value reads as empty text, not as an error. Typed handles the pointer from AsText
    // here, and the star copies the text out of it.
    std::string Text(std::string_view key) const {
        const Value& value = _values[key];
        return value.IsNone() ? ""
                              : *Typed(key, value.AsText() != nullptr ? std::optional(value.AsText()) : std::nullopt);
    }
    const Value& operator[](std::string_view key) const { return _values[key]; }
    bool Contains(std::string_view key) const { return _values.Contains(key); }

private:
    // An empty optional is the sign of a failed conversion; the error names the key and the type
    // that was found.
    template <class T> T Typed(std::string_view key, std::optional<T> value) const {
        if (!value) {
            throw ConversionError(Format("{0} can't be a {1}", key, _values[key].TypeName()));
        }
        return *value;
    }

    // Only a reference is kept, so the dictionary must outlive this object, as it does within
    // SetFeatures.
    const Dictionary& _values;
};

template <class T> void Told(std::string_view step, std::string_view format, const T& value) {
    zoLog::Debug("DeviceFeatures -> " + std::string(step), Format(format, value));
}

void SetDeviceType(const Settings& settings) {
    // The raw value goes to TryParse and not through a typed reader, so Settings raises no error
    // for it.
    EnumUtils::TryParse(settings["type"], DeviceFeatures::type);
    Told("SetDeviceType", "Device type={0}", DeviceFeatures::type);
}

void SetGraphics(const Settings& settings) {
    const int32_t rate = settings.Int("targetFPS", -1);
    StaticDependenciesHolder::QualityManager->SetAutoFpsValue(rate);
    Told("SetTargetFPS", "targetFrameRate={0}", rate);

    DeviceFeatures::IsLowMemoryDevice = settings.Bool(GlobalConstants::LowMemoryPrefsKey, false);
    Told("SetLowMemoryDevice", "Low memory device={0}", DeviceFeatures::IsLowMemoryDevice);

    StaticDependenciesHolder::QualityManager->SetAutoShadowsValue(settings.Int("shadows", 0));

    const std::string_view shader = "Surface_shader_max_quality";
    // The default of Int covers only an absent key, so a key that is present with a none value is
    // turned into 1 here.
    const int32_t quality = settings[shader].IsNone() ? 1 : settings.Int(shader, 1);
    StaticDependenciesHolder::GraphicSettingsMgr->MaxSurfaceShaderQualityByDeviceFeature =
        static_cast<SURFACE_SHADER_QUALITY>(quality);
    // Called after the new maximum is stored, so that it runs with that one and not with the
    // former.
    StaticDependenciesHolder::GraphicSettingsMgr->ApplySurfaceShaderQuality();

    DeviceFeatures::LandParticlesAvailable = settings.Bool("lend_particle_avalible", true);
    // Without a grid the key isn't read at all, so a wrong type under it goes unnoticed.
    if (auto* grid = SceneRenderMgr::GetChessViewController()) {
        grid->SetFeatureAvalible(settings.Bool("hade_land_chess", true));
    }
    UIScreenshoter::_allowBlur = settings.Bool("screenshoot_blur_avalible", true);
    zoLog::Info("DeviceFeatures -> SetAvalibleRestoreBlackImages", "SetAvalibleRestoreBlackImages");
}

void SetInterface(const Settings& settings) {
    // The switch is only ever raised here: a later dictionary with false or without the key leaves
    // it as it was.
    if (settings.Bool("should_not_send_stat", false)) {
        zoLog::Warn("DeviceFeatures -> SetShouldSendStatFlat", "Disabling stat sending");
        DeviceFeatures::ShouldNotSendCollectStats = true;
    }
    DeviceFeatures::EngineKeyboard = settings.Bool("engine_keyboard", false);
    Told("SetKeyboardType", "{0}", DeviceFeatures::EngineKeyboard);
    DeviceFeatures::SaleType = settings.Text("sale_type");
    Told("SetSaleType", "Sale Type={0}", DeviceFeatures::SaleType);
}

void SetCamera(const Settings& settings) {
    const auto& camera = StaticDependenciesHolder::GameCamera;
    // The mode waits for the end of the tutorial; before that the key is not even read.
    if (StaticDependenciesHolder::LibModel->TutorialCompleted() && settings.Bool("high_perfomance_camera", false)) {
        camera->HeightControl()->SetCameraToHighPerfomanceMode();
        zoLog::Debug("DeviceFeatures -> SetHighPerfomanceCamera", "Set high perfomance camera");
    }
    // Here 0, also the default, means that the present drag distance stays. For the event system
    // below, 0 means going back to its default distance.
    if (const int32_t distance = settings.Int("min_drag_point", 0); distance != 0) {
        camera->DragControl()->UpdateMinDragPoint(distance);
    }
    if (TouchControl::isInstantinated()) {
        const int32_t pixels = settings.Int("min_drag_point_event_system", 0);
        if (pixels != 0) {
            TouchControl::instance()->SetGuiMinDragPixels(pixels);
        } else {
            TouchControl::instance()->SetGuiDefaultMinDragPixels();
        }
    }
}

// Works only in a scene that has the holder object; elsewhere the pool and MatHolder stay as they
// are.
void FixMaterials() {
    SceneObject* holder = SceneObject::Find("LEVEL/materials_holder");
    if (holder == nullptr) {
        return;
    }
    // Drops the free objects of the pool and leaves those in use.
    ObjectsPool::instance().reset(false);
    DeviceFeatures::MatHolder = holder->GetComponent<MaterialsHolder>();
    if (DeviceFeatures::MatHolder) {
        // The change is started but not awaited, so the remaining switches don't depend on its
        // end.
        DeviceFeatures::MatHolder->ChangeMaterialShaderToFixUvDamage().Forget();
    }
}

void SetSwitches(const Settings& settings) {
    using Features = DeviceFeatures;
    // Reads, stores and logs one switch. A wrong type throws out of the reader before the
    // assignment, so the switch keeps its former value and the ones after it are not reached.
    const auto set = [&](bool& feature, std::string_view key, bool missing, std::string_view step,
                         std::string_view text) {
        feature = settings.Bool(key, missing);
        Told(step, text, feature);
    };
    // The number is cast to the enum as it is: 2 gives MEDIUM, and an absent key gives AUTO.
    Features::AssetsQuality = static_cast<EAssetDownloaderSettingsQuality>(settings.Int("assets_quality", 0));
    set(Features::GenerateVideoObstacle, "generate_video_obstacle", false, "SetGenerateVideoObstacle",
        "GenerateVideoObstacle={0}");
    Features::GUITargetFPS = settings.Int("gui_target_fps", 60);
    set(Features::RecordScreen, "record_screen", true, "RecordScreen", "RecordScreen={0}");
    set(Features::UseUDP, "use_udp", false, "UseUDP", "UseUDP={0}");
    set(Features::FakeMaterialUvFix, "FakeMaterialUvFixEnable", false, "FakeMaterialUvFix",
        "FakeMaterialUvFixEnable={0}");
    if (Features::FakeMaterialUvFix) {
        FixMaterials();
    }
    GlobalMapViewMgr::PATH_ENABLED = settings.Bool("show_harvester_path", true);
    set(Features::UseOnlineScan, "use_online_scan", false, "UseOnlineScan", "UseOnlineScan = {0}");
    set(Features::ForceShadowsInAutoMode, "forced_shadows_in_auto_mode", false, "ForceShadowsInAutoMode",
        "ForceShadowsInAutoMode={0}");
    // There are three cases: without the key the present list stays, a none value empties it, and
    // anything else is read into a local list first, so an exception while reading leaves the old
    // list whole.
    if (settings.Contains("ad_types_priority")) {
        const Value& names = settings["ad_types_priority"];
        std::vector<std::string> priority;
        if (!names.IsNone()) {
            ReadField(names, priority);
        }
        Features::AdTypesPriority = priority;
    }
    Told("AdTypesPriority", "AdTypesPriority={0}", Json::Write(WriteField(Features::AdTypesPriority)));
    set(Features::TranslateMessages, "trans_msg", false, "TranslateMessages", "TranslateMessages={0}");
    set(Features::WaypointOnUnitDeploy, "waypoint_on_unit_deploy", true, "WaypointOnUnitDeploy",
        "WaypointOnUnitDeploy={0}");
    set(Features::FillPoolByUnitsBeforeBattle, "fill_pool_by_units_before_battle", true, "FillPoolByUnitsBeforeBattle",
        "FillPoolByUnitsBeforeBattle={0}");
}

} // namespace

// Without a dictionary nothing changes, and the device facts go on being gathered.
void DeviceFeatures::SetFeatures(const Dictionary* perf_settings) {
    if (perf_settings == nullptr) {
        return;
    }
    // Set before the first value is read, so a dictionary that fails halfway still counts as
    // received.
    FullDeviceStatsReceived = true;
    try {
        const Settings settings(*perf_settings);
        SendFullBattleLog = settings.Bool("full_battle_log", false);
        const Rect area = Screen::SafeArea();
        zoLog::Info("DeviceFeatures",
                    Format("Screen {0} x {1}, safe area (x:{2}, y:{3}, width:{4}, height:{5})", Screen::Width(),
                           Screen::Height(), area.x, area.y, area.width, area.height));
        // The order decides what survives an error. With a wrong type under "shadows", the device
        // type, frame rate and low memory switch are already set, while the rest of the graphics
        // and the interface, camera and other switches are skipped.
        for (const auto step : {&SetDeviceType, &SetGraphics, &SetInterface, &SetCamera, &SetSwitches}) {
            step(settings);
        }
    } catch (...) {
        // The exception ends here and the caller isn't told; the log gets the dictionary, passed
        // through LogSecrets, and then the error.
        zoLog::Error(LogSecrets::ToLogText(Ref<Dictionary>(const_cast<Dictionary*>(perf_settings))));
        zoLog::Error(std::current_exception());
    }
}

} // namespace orvanta
