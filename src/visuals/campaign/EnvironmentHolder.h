#pragma once

#include "engine/scene/Component.h"
#include "engine/scene/DataAsset.h"
#include "visuals/camera/CameraMode.h"

namespace orvanta {

struct LandDecorationEnvironmentVariant {
    std::string key, name; // of the decoration, and of its environment
};
BOOST_DESCRIBE_STRUCT(LandDecorationEnvironmentVariant, (), (key, name))

class EnvironmentHolder : public DataAsset { // names the backdrop of each mode of the camera
public:
    ~EnvironmentHolder() override;
    static constexpr std::string_view EnvironmentFolderName = "Environment", EmptyEnv = "EmptyEnv";
    std::string PreloaderEnvName, SplashScreenEnvName, SpaceEnvName, SquadWarEnvName, CompaingMapEnvName,
        ZergCompaingMapEnvName, DefaultLendEnvName;
    std::vector<LandDecorationEnvironmentVariant> LendEnvDecorationList;

    std::string GetEnvName(CameraMode mode, std::string_view decorationName) const; // a template's path, or ""

private:
    std::string_view NameOf(CameraMode mode, std::string_view decorationName) const;
    BOOST_DESCRIBE_CLASS(EnvironmentHolder, (DataAsset),
                         (PreloaderEnvName, SplashScreenEnvName, SpaceEnvName, SquadWarEnvName, CompaingMapEnvName,
                          ZergCompaingMapEnvName, DefaultLendEnvName, LendEnvDecorationList),
                         (), ())
};

class EnvironmentVcBase : public Component { // on the root of a backdrop that has a life of its own
public:
    ~EnvironmentVcBase() override;
    virtual void OnAfterInstantiate() {}
    virtual void OnRelease() {}
    BOOST_DESCRIBE_CLASS(EnvironmentVcBase, (Component), (), (), ())
};

} // namespace orvanta
