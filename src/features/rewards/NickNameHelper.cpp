/*
 * Decides whether the player's name is gold: the golden pass is enough, and the micro pass is
 * asked only without it.
 */
#include "features/rewards/NickNameHelper.h"

#include "engine/base/Container.h"
#include "features/micropass/MicroPassHelper.h"
#include "features/pass/OrvantaPassHelper.h"

namespace orvanta {

bool NickNameHelper::GoldNickName() const {
    return OrvantaPassHelper::GoldenPassBought() || _microPassHelper.HasSpecialNickName();
}

static const RegisteredService<NickNameHelper> service;

} // namespace orvanta
