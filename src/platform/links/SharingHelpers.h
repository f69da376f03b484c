#pragma once

namespace orvanta {

class SharingHelpers {}; // shares replays and invitations

} // namespace orvanta
