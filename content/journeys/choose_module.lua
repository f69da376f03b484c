-- situation: veteran
-- A module is opened from the list of those that fit a cannon, and applied.
wait_for_base()
local cannon = take_action(10100, "info")
read_card("cannon")
tap(card .. "/#ModulesGroup/#SLOT")
look("UIFormSelectModule/#Modules/#Info", "modules")
tap("UIFormSelectModule/#Modules/#Info")
look("UIFormModuleInfo", "module")
tap("UIFormModuleInfo/#Apply/Button")
wait_until_closed("UIFormSelectModule")
wait_until_sent()
