#pragma once

namespace orvanta {

class AddMessageInputToolHelper {}; // opens the dialog that asks for a text

} // namespace orvanta
