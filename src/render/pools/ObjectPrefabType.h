/*
 * Sorts pooled templates into kinds and hands the names to Boost.Describe for use at run time.
 */
#pragma once

namespace orvanta {

enum class ObjectPrefabType : int32_t { // the kind of a pooled template
    Effect = 0,
    Bullet,
    Bubble,
    DestroyEffect,
    SelfDestroyEffect,
    DamageEffect,
    MapObject,
    Asteroid,
    Obstacle,
    Decor,
    Unit,
    Destroyed,
    Backlayer,
    Shadow,
    BasicEffect,
    Tutorial,
    Unknown,
    LandSkin,
    Environment
};
// An enumerator left out here would still compile but stay unknown to reflection, so both lists
// change together.
BOOST_DESCRIBE_ENUM(ObjectPrefabType, Effect, Bullet, Bubble, DestroyEffect, SelfDestroyEffect, DamageEffect, MapObject,
                    Asteroid, Obstacle, Decor, Unit, Destroyed, Backlayer, Shadow, BasicEffect, Tutorial, Unknown,
                    LandSkin, Environment)

} // namespace orvanta
