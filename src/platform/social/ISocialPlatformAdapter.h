#pragma once

namespace orvanta {

class ISocialPlatformAdapter {}; // the social networks that a platform offers

} // namespace orvanta
