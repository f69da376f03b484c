#pragma once

namespace orvanta {

class DialogsHelper {}; // dialogues and who speaks in them

} // namespace orvanta
