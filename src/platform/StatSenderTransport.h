#pragma once

namespace orvanta {

class StatSenderTransport {}; // takes statistics to the server

} // namespace orvanta
