#pragma once

#include "engine/scene/SceneInstaller.h"

namespace orvanta {

class LaunchOptions;
struct RuntimeConfig;

void BindServicesOfData(Container& container);
void BindServicesOfPlay(Container& container);
void BindServicesOfScreens(Container& container);

class MainInstaller : public SceneInstaller {
public:
    ~MainInstaller() override;
    void InstallBindings(Container& container) override { _container = &container; }
    Container& GetContainer() const { return *_container; }

private:
    Container* _container = nullptr;
};

// Binds every service, signal and factory of the game. A scene names the installer that it uses.
class InitializeDIBase : public MainInstaller {
public:
    ~InitializeDIBase() override;
    void InstallBindings(Container& container) override;

    // Uses the component of the template.
    static LaunchOptions& BindLaunchOptions(Container& container);
    static RuntimeConfig CreateRuntimeConfig(const LaunchOptions& launchOptions);
    static void BindSignals(SignalBus& bus);
    static void BindSocialPlatform(Container& container);

private:
    void BindBuildSettings(Container& container);
    void BindInterfaces(Container& container);
    void BindSceneComponents(Container& container);
    void BindFactories(Container& container);
};

// Nothing starts by itself.
class InstallerWithoutInitialize : public InitializeDIBase {
public:
    ~InstallerWithoutInitialize() override;
};

// Adds the start and the first screen.
class InitializeDIForGame : public InitializeDIBase {
public:
    ~InitializeDIForGame() override;
    void InstallBindings(Container& container) override;
};

// Adds this game's debug console.
class InitializeDIForOv : public InitializeDIForGame {
public:
    ~InitializeDIForOv() override;
    void InstallBindings(Container& container) override;
};

} // namespace orvanta
