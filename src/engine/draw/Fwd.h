// The classes of this folder, for headers that only name them.
#pragma once

#include "engine/scene/Fwd.h"

namespace orvanta {

class Camera;
class Cubemap;
class DrawList;
class DrawSource;
class DrawSystem;
class Light;
class LightProbeGroup;
class LineRenderer;
class Material;
class Mesh;
class MeshFilter;
class MeshRenderer;
class ParticleRenderer;
class ParticleSystem;
class PropertyBlock;
class Renderer;
class RenderTexture;
class Shader;
class SkinnedMeshRenderer;
class Sprite;
class SpriteAtlas;
class SpriteRenderer;
class Texture;
class Texture2D;
class TrailRenderer;
struct BoneWeight;
struct DrawItem;
struct EmitParameters;
struct MinMaxCurve;
struct MinMaxGradient;
struct Particle;
struct RenderSettings;

} // namespace orvanta
