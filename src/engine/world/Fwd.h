#pragma once
// Names of this folder, for headers that only point at them.

namespace orvanta {

class AudioClip;
class AudioListener;
class AudioMixer;
class AudioMixerGroup;
class AudioSource;
class BoxCollider;
class CapsuleCollider;
class Collider;
class FixedJoint;
class MeshCollider;
class NavAgent;
class NavData;
class NavObstacle;
class NavScene;
class Rigidbody;
class SphereCollider;
struct RaycastHit;

} // namespace orvanta
