-- situation: outpost
-- He flies out, names his asteroid, takes another in its mission, and comes home to build the spaceport for it.
wait_for_home()
wait_for_map()
fly_out()
picture("map")

local home, mine = asteroid(500101), asteroid(500002)
press_on_asteroid(home)
wait_for_object("UIFormMessageInputYesNo/#ApplyButton")
pass(1)
rest(1)
type_text("Pebble")
tap("UIFormMessageInputYesNo/#ApplyButton")
wait_until_sent()
expect("the new name", world("asteroids", home, "Pebble"), 1)
pass(1)

local function scale() -- how far these two lie from each other on the screen
    local from, to = place_of_object(home), place_of_object(mine)
    return (from.x - to.x) ^ 2 + (from.y - to.y) ^ 2
end
tap_object(mine)
pass(1)
picture("selected")
local before = scale()
tap("OptionalButton")
wait_for_battle("ready")
deploy_army(-24)
finish_battle()
go_home()
wait_until_sent()
expect("the state of the asteroid", world("map", mine, "state"), 8)
wait_for_space()
picture("capture")
pass(12)
picture("captured")
expect("the map's scale after the battle", math.abs(scale() / before - 1) < 0.2, true)
wait_until("the stars of the bonus have flown in", function()
    return text_of("UIFormCampaignAsteroidsButtons/#ProgressCounter") == world("quests", "3001", "stars") .. "/9"
end, 20)

-- Its button leads him home, and to the spaceport's card.
press_on_asteroid(mine)
wait_for_object("UIFormDialogs/#message")
settled_picture("what_it_lacks")
go_on_with_story()
for _, target in ipairs({ "UIFormShopButton/Button", "UIFormShop/#Resources", "UIFormShop/#31300/#Price" }) do
    wait_for_object(target)
    wait_frames(60)
    tap(target)
end
wait_for_object("31300_accept")
settled_picture("spaceport")
wait_until_sent()
