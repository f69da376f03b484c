#pragma once

#include "engine/base/tasks/Task.h"
#include "engine/draw/Material.h"
#include "engine/draw/shaders/Shader.h"
#include "engine/scene/Component.h"
#include "engine/scene/assets/AssetCatalogue.h"

namespace orvanta {

// For devices that damage texture coordinates: other shaders for some materials, and a fill level of its own for every
// object of the pool.
class MaterialsHolder : public Component {
public:
    ~MaterialsHolder() override;
    std::vector<AssetReference<Material>> fixMaterials;
    AssetReference<Shader> FixUvShader;

    Task<> ChangeMaterialShaderToFixUvDamage();
    static void SetUniqueMaterial(SceneObject* in_rootObject);

private:
    BOOST_DESCRIBE_CLASS(MaterialsHolder, (), (fixMaterials, FixUvShader), (), ())
};

class AssetsManager : public Component {
public:
    ~AssetsManager() override;
    Handle<SceneObject> sphere; // the sky
    void SetSkyBox(const Handle<Material>& mat);

private:
    BOOST_DESCRIBE_CLASS(AssetsManager, (), (sphere), (), ())
};

} // namespace orvanta
