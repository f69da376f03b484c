-- situation: camp
-- The roads that all screens share: buying what a command lacks, and typing a line.
local function has(resource) return world("user", "resources", resource) end
local function wait_until_gone(name) wait_until(name .. " has gone", function() return not sees(name) end, 5) end

wait_for_map()
wait_until("the tool of the base", has_root_tool)
pass(3)
wait_until_sent()
for type = 1, 33 do
    local code = type == 9 and "31" or type == 28 and "3111" or "minerals"
    expect("a picture for rewards of type " .. type, has_reward_picture(type, code), true)
end

-- The next command center costs a little more than the camp has.
local center, spice = object_of(40100), has("spice")
order_upgrade(center)
wait_for_object("UIFormMessageBox")
rest(0.5)
picture("buy_what_lacks")
tap("UIFormMessageBox/#Close")
wait_until_gone("UIFormMessageBox")
expect("spice after a no", has("spice"), spice)
order_upgrade(center)
tap("UIFormMessageBox/#Yes")
wait_until_gone("UIFormMessageBox")
expect("spice after a yes", has("spice"), spice - 1)
wait_until_sent()
expect("the command center", world("map", center, "code"), 40102)
wait_until_sent()

-- Nobody sells deduvas, so who lacks them is led to his tasks.
tap("UIFormShopButton/Button")
tap("UIFormShop/#Shield")
tap("UIFormShop/=One-week shield")
tap("UIFormMessageBox/#Yes")
wait_for_object("UIFormQuestControlManager")
settle()
for _ = 1, 3 do
    if not sees("UIFormShopButton") then
        go_back()
        settle()
    end
end

ask_for_a_line()
wait_for_object("UIFormMessageInputYesNo")
pass(1)
tap("UIFormMessageInputYesNo/#Input")
pass(0.5)
type_text("Captain Nemo")
pass(0.5)
expect("the line", text_of("UIFormMessageInputYesNo/#Input/#Text"), "Captain ")
picture("line")
tap("UIFormMessageInputYesNo/#ApplyButton")
wait_until_gone("UIFormMessageInputYesNo")
wait_until_sent()

-- A tutorial leaves the player only what he needs.
allow_only("UIFormPlayer")
wait_for_object("UIFormPlayer")
expect("a form that is not allowed", sees("UIFormShopButton"), false)
allow_only("")
wait_for_object("UIFormShopButton")
