#pragma once

#include "engine/draw/Material.h"
#include "engine/scene/Component.h"

namespace orvanta {

class Renderer;
class SceneObject;

class UnitRimColorController { // gives a model a coloured rim until it is released
public:
    UnitRimColorController(int32_t rimCode, SceneObject& model); // 1 is orange, 2 white; others do nothing

    void Release();
    void Dispose() { Release(); }

private:
    Handle<SceneObject> m_gameObjWPtr;
    std::vector<Handle<Renderer>> m_skinRenderList;
    Ref<PropertyBlock> m_MPB;
};

class UnitRimHolder : public Component { // Its model has a rim by code while it is shown.
public:
    ~UnitRimHolder() override;
    void OnEnable() override { _rim.emplace(RimCode, GetSceneObject()); }
    void OnDisable() override;

    int32_t RimCode = 0;

private:
    std::optional<UnitRimColorController> _rim;

    BOOST_DESCRIBE_CLASS(UnitRimHolder, (Component), (RimCode), (), ())
};

} // namespace orvanta
