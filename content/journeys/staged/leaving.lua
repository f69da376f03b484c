-- situation: departure
-- He wins something wherever there is something to win, begins one of each thing that ends by itself, and leaves.
-- scripts/stories.py then lets the same days go by in three ways.
-- cannot bear anything: the same must happen in each of his lives
is_interrupted = true
wait_for_base()

local form = "UIFormSquadWarMainMVVM/#"
local function win(y)
    fight(y)
    expect("whether he has won a star", battle_outcome():sub(1, 1) ~= "0", true)
    go_home()
    wait_until_sent()
end
local function fill_up() train({ { 400, .5 }, { 200, 1 } }) end

command("squad_event_accept_task", 0, { task_id = 51 })
scan("Kestrel")
win(-22)
fill_up()

fly_to_invasion()
tap("UIFormInvasionCampaignEvent/#AttackButton")
win(-20)
fill_up()
tap("UIFormInvasionCampaignEvent/#Close")
fly_home()

tap("UIFormSquadButton/SquadWarButton")
wait_for_object(form .. "Home")
pass(3)
try_for("UIFormSelectedObject/=Attack", "the enemy's base", function()
    wait_for_pictures()
    tap_spot(middle().x + 306, middle().y - 60)
end, 3)
tap("UIFormSelectedObject/=Attack")
tap("UIFormArmyManagement/#AttackButton")
win(-22)
tap(form .. "Home")
wait_for_base()

upgrade(object_of(70100))
hurry(object_of(46200)) -- Its hero heals.
local pad = new_id()
command("build", pad, { code = 46401, x = 15, y = -20, new_id = pad })
command("build", pad + 1, { code = 30501, x = 20, y = -20, new_id = pad + 1 })
command("upgrade", object_of(30100))
command("upgrade", object_of(46200))
command("upgrade_unit", object_of(70100), { unit_class_id = 700 })
command("upgrade_unit", object_of(11200), { unit_class_id = 6400 })
command("boost", object_of(30300))
command("create", object_of(75100), { statue_code = 5001 })
command("AddDemoAsteroidSkin", 0, { skinId = "frost" })
command("SetAsteroidSkin", 0, { skinId = "frost" })
for _ = 1, 3 do command("order", object_of(50100), { unit_class_id = 100 }) end
command("send_request", object_of(45200), { message = "", for_squad_war = 0 })
command("send_card_request", 0, { unit_code = 2212, message = "" })
wait_until_sent()
