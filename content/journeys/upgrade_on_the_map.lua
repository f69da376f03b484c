-- situation: outpost
-- A mine gets its building site, and a new model. While a site is set up, the buttons of the selected building stay where
-- they are.
-- cannot bear hurry: it watches the site
wait_for_map()
pass(4)
local mine = object_of(30100)
local code = world("map", mine, "code")
command("upgrade", mine, {})
pass(5)
picture("building_site")
finish(mine)
pass(4)
expect("the mine", world("map", mine, "code"), code + 1)

take_action(30200, "upgrade")
tap("UIFormInfoAndUpgrade/#UpgradeButton")
wait_for_object("30200_finish_now")
settle(30)
picture("site_begins")
local place = place_of("30200_finish_now")
pass(6)
settle(30)
picture("site_stands")
expect("how far the button has moved", place_of("30200_finish_now").x - place.x, 0)
wait_until_sent()
