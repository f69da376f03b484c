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

    static LaunchOptions& BindLaunchOptions(Container& container); // the template's own component
    static RuntimeConfig CreateRuntimeConfig(const LaunchOptions& launchOptions);
    static void BindSignals(SignalBus& bus);
    static void BindSocialPlatform(Container& container);

private:
    void BindBuildSettings(Container& container);
    void BindInterfaces(Container& container);
    void BindSceneComponents(Container& container);
    void BindFactories(Container& container);
};

class InstallerWithoutInitialize : public InitializeDIBase { // nothing starts by itself
public:
    ~InstallerWithoutInitialize() override;
};

class InitializeDIForGame : public InitializeDIBase { // with the first screen and the start
public:
    ~InitializeDIForGame() override;
    void InstallBindings(Container& container) override;
};

class InitializeDIForOv : public InitializeDIForGame { // with this game's debug console
public:
    ~InitializeDIForOv() override;
    void InstallBindings(Container& container) override;
};

} // namespace orvanta
