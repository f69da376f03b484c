/*
 * Runs the start of the game as one coroutine: OnStart launches Run, which awaits its steps in
 * turn, so a later step can count on the earlier ones being finished. RunTask builds a step's task
 * object from the container, awaits it, checks for cancellation and logs its time, while other
 * steps call a service directly. Construct must come before OnStart, as the three pointers it
 * fills are used without a null check. The sync queue, the connection and App come last.
 */
#include "app/start/Initializer.h"

#include "app/root/App.h"
#include "app/start/DeviceTunerWrapper.h"
#include "app/start/StartTasks.h"
#include "core/io/ProtocolCipher.h"
#include "core/scene/ShaderPropertyIDHolder.h"
#include "core/settings/PlatformHelper.h"
#include "core/tasks/Job.h"
#include "debug/benchmarks/AppLoadingProfiler.h"
#include "engine/base/Container.h"
#include "engine/base/tasks/Time.h"
#include "engine/scene/Application.h"
#include "engine/scene/Fields.h"
#include "localisation/LocaleManager.h"
#include "net/hub/ConnectionHelper.h"
#include "platform/account/ZoIdWebGLLibHelper.h"
#include "platform/device/iOSForceTouchSingleton.h"
#include "platform/statistics/StatSender.h"
#include "platform/support/SupportEventListener.h"
#include "render/managers/SubsystemMgrHelper.h"
#include "render/quality/QualityManager.h"
#include "scripting/lua/ReloadLuaHelper.h"
#include "sync/queue/SyncQueue.h"

namespace orvanta {

Initializer::~Initializer() = default;

void Initializer::Construct(Container& container, LoggerOf<Initializer>& logger, AppLoadingProfiler& loadingProfiler) {
    _container = &container;
    _logger = &logger;
    _loadingProfiler = &loadingProfiler;
}

// Run suspends at its awaits, so OnStart can return long before the start is complete; Forget lets
// the task go on with nobody awaiting it.
void Initializer::OnStart() {
    Run().Forget();
}

// With no line given, the label serves both the profiler and the log, as for "Init DeepLinks";
// "Init FileCache" is instead logged as "Initializer cache".
void Initializer::Begin(std::string_view label, std::string_view line) {
    _loadingProfiler->RecordStateStart(label);
    _logger->Write(LogLevel::Information, line.empty() ? label : line);
}

template <class T> Task<> Initializer::RunTask() {
    const double start = Time::RealExact();
    // The sequence numbers the services T asks for: with a serviceCount of 3 it holds 0, 1, 2. The
    // unique_ptr lives in the coroutine's frame, so the task object survives the await below and
    // is destroyed even if its Run throws.
    std::unique_ptr<T> task(_container->Build<T>(std::make_index_sequence<services::serviceCount<T>>()));
    co_await task->Run();
    // The program may end before it has started.
    DestroyToken().ThrowIfCancelled();
    // Reached only when the task neither threw nor was cancelled. The difference is scaled by 1000
    // and rounded, so 0.25 is logged as 250 ms.
    _logger->Write(LogLevel::Information, nullptr, "{0} took {1} ms", TypeName<T>(),
                   std::lround((Time::RealExact() - start) * 1000));
}

Task<> Initializer::Run() {
    const CancellationToken token = DestroyToken();
    _logger->Write(LogLevel::Information, "Installer Start");
    _loadingProfiler->StartRecord();

    Begin("Init ProtocolCipher");
    co_await _container->Get<ProtocolCipher>().Init();
    Begin("Initialize Platform Early", "Initializer platform early");
    co_await RunTask<TaskInitializePlatformEarly>();
    _logger->Write(LogLevel::Information, "Initializer asset catalog");
    co_await RunTask<TaskInitializeCatalog>();
    _logger->Write(LogLevel::Information, "Initialize QualityManager");
    _container->Get<QualityManager>().Init();
    Begin("Initialize ZoIdWebGLLibHelper");
    co_await _container->Get<ZoIdWebGLLibHelper>().Initialize();
    Begin("Init LocaleManager");
    _container->Get<LocaleManager>().Init();
    Begin("Init Memory Management");
    co_await RunTask<TaskInitMemoryManagement>();
    Begin("Init PlatformPlugin");
    co_await RunTask<TaskInitPlatformPlugin>();
    Begin("Init performance tuner");
    co_await _container->Get<DeviceTunerWrapper>().Init();
    Begin("Create SupportEventListener", "Initializer support");
    // InitializeDIBase::BindFactories has set this factory to make the listener on a new scene
    // object.
    _container->Get<Factory<SupportEventListener>>().Create();
    Begin("Init FileCache", "Initializer cache");
    co_await RunTask<TaskFileCacheInit>();
    Begin("Init engine services");
    co_await RunTask<TaskInitializeEngineServices>();
    Begin("Init ViewModelService", "Initializer view model");
    co_await RunTask<TaskInitViewModelService>();
    Begin("Initialize Old Singletons", "Initializer old singleton");
    InitializeOldSingletons();
    Begin("Init DeepLinks");
    co_await RunTask<TaskInitializeDeepLinks>();
    Begin("Init Uid");
    co_await RunTask<TaskInitializeUid>();
    ShaderPropertyIDHolder::InitPropertyID();
    Begin("Add level");
    co_await AddLevel();
    co_await SubsystemMgrHelper::InitAllSubsystemMgrs();
    co_await RunTask<TaskInitNotifications>();
    co_await RunTask<TaskInitAnalyticsServiceFireAndForget>();
    if (PlatformHelper::IsEditor()) _container->Get<ReloadLuaHelper>().Run();
    _container->Get<StatSender>().SendAppActivateStarted();

    _container->Get<SyncQueue>().Start();
    _container->Get<ConnectionHelper>().Start();
    co_await _container->Get<App>().InitializeApplication(token);
}

Task<> Initializer::AddLevel() {
    _logger->Write(LogLevel::Information, "Adding LEVEL");
    const Handle<SceneObject> level = co_await Resources::LoadAsync<SceneObject>("Terrain/LEVEL");
    // Nothing in Run catches this, so a start without the level ends here, before the sync queue,
    // the connection and App are reached.
    if (!level) throw InvalidOperationError("There is no template \"Terrain/LEVEL\"");
    SceneObject::Instantiate(*level)->SetName("LEVEL");
    _logger->Write(LogLevel::Information, "LEVEL loaded");
}

void Initializer::InitializeOldSingletons() {
    JobManager::Create();
    const PlayerKind player = Application::Player();
    if (player == PlayerKind::IPhone || player == PlayerKind::TvOS) iOSForceTouchSingleton::Create();
}

// Registers the type from its constructor during static initialisation, so no other line refers to
// this object by name.
static const Registered<Initializer> registered;

} // namespace orvanta
