#pragma once

namespace orvanta {

class ServersideLocalPushes {}; // notifications that the server has defined

} // namespace orvanta
