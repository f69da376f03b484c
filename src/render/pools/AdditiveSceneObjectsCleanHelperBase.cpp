/*
 * Keeps an additional scene loaded and moves newly announced objects into it, so that they can be
 * removed together by unloading it. The constructor subscribes to the announcements, but objects
 * are moved only while the scene counts as loaded. Loading and unloading are coroutines that share
 * the flag and the scene handle. Dispose has to be called by the owner, as the destructor neither
 * unsubscribes nor unloads.
 */
#include "render/pools/AdditiveSceneObjectsCleanHelperBase.h"

#include "app/signals/BattleSignals.h"
#include "config/Feature.h"
#include "core/log/zoLog.h"
#include "core/services/StaticDependenciesHolder.h"
#include "engine/base/Log.h"
#include "engine/base/SignalBus.h"
#include "engine/base/text/Format.h"
#include "engine/scene/SceneObject.h"

namespace orvanta {

AdditiveSceneObjectsCleanHelperBase::AdditiveSceneObjectsCleanHelperBase() {
    if (IsSupported())
        StaticDependenciesHolder::Signals->Subscribe<NewNotPoolGameObjectsSignal>(
            this, &AdditiveSceneObjectsCleanHelperBase::OnNewObjects);
}
AdditiveSceneObjectsCleanHelperBase::~AdditiveSceneObjectsCleanHelperBase() = default;
BuilderSceneObjectsCleanHelper::~BuilderSceneObjectsCleanHelper() = default;
NotBuilderSceneObjectsCleanHelper::~NotBuilderSceneObjectsCleanHelper() = default;

bool AdditiveSceneObjectsCleanHelperBase::IsSupported() {
    return Feature::CleanWithAdditiveScene();
}

void AdditiveSceneObjectsCleanHelperBase::OnNewObjects(const NewNotPoolGameObjectsSignal& signal) {
    for (const Handle<SceneObject>& object : signal.Items)
        if (object) MoveToScene(*object);
}

void AdditiveSceneObjectsCleanHelperBase::MoveToScene(SceneObject& object) {
    // An object announced before the load has finished stays where it is and is not collected
    // later.
    if (!_isSceneLoaded || !_loadedScene) return;
    // The error is caught for each object, so one that cannot be moved does not keep the rest of
    // the signal's items from moving.
    try {
        _loadedScene->Take(object);
    } catch (const std::exception&) { // it is part of another object
        zoLog::Error(this, "", std::current_exception());
    }
}

Task<> AdditiveSceneObjectsCleanHelperBase::LoadSceneAsync(CancellationToken cancellation) {
    if (!IsSupported() || _isSceneLoaded) co_return;
    const std::string name(SceneName());
    if (name.empty()) co_return Log::Write(LogKind::Error, this, "SceneName is empty. Cannot load scene.");
    if (!Scenes::Exists(name)) co_return Log::Write(LogKind::Error, this, "Failed to start loading scene '{0}'.", name);
    try {
        _loadedScene = co_await Scenes::Add(name, cancellation);
    } catch (const CancelledError&) { // it goes by itself when it has arrived
        Log::Write(LogKind::Warning, this, "Scene '{0}' load was canceled. Unloading it...", name);
        throw;
    } catch (const std::exception& error) {
        // A cancellation is rethrown above, but a failure ends here. The caller learns of it
        // through IsSceneLoaded, which stays false.
        Log::Write(LogKind::Error, this, "{0}", error.what());
    }
    _isSceneLoaded = _loadedScene && _loadedScene->IsLoaded();
    if (_isSceneLoaded)
        Log::Write(LogKind::Log, this, "Scene '{0}' loaded successfully (Additive).", name);
    else
        Log::Write(LogKind::Error, this, "Scene '{0}' not valid or not fully loaded.", name);
}

Task<> AdditiveSceneObjectsCleanHelperBase::UnloadSceneAsync(CancellationToken cancellation) {
    if (!_isSceneLoaded) co_return;
    const std::string name(SceneName());
    if (!_loadedScene)
        co_return Log::Write(LogKind::Warning, this, "Failed to start unloading scene '{0}' — operation is null.",
                             name);
    co_await Scenes::Remove(_loadedScene).With(cancellation);
    Log::Write(LogKind::Log, this, "Scene '{0}' unloaded.", name);
    // The state is reset only after the removal has finished, so a cancelled or failed unload
    // leaves the helper marked as loaded.
    _isSceneLoaded = false;
    _loadedScene = nullptr;
}

void AdditiveSceneObjectsCleanHelperBase::Dispose() {
    if (SignalBus* signals = StaticDependenciesHolder::Signals.Get(); signals && IsSupported())
        signals->TryUnsubscribe<NewNotPoolGameObjectsSignal>(this, &AdditiveSceneObjectsCleanHelperBase::OnNewObjects);
    // Dispose does not wait for the unload to finish.
    if (_isSceneLoaded) UnloadSceneAsync({}).Forget(); // a failure is logged
}

} // namespace orvanta
