/*
 * Defines the virtual destructor of the view model interface outside its header.
 */
#include "ui/mvvm/IViewModel.h"

namespace orvanta {

IViewModel::~IViewModel() = default;

} // namespace orvanta
