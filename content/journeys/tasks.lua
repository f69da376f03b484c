-- situation: settled
-- The player claims what his tasks, the supply ship and the growth fund have for him.
wait_for_base()
local function spice() return world("user", "resources", "spice") end
local window = "UIFormQuestControlManager"
tap("UIFormTasksButton/#Button")
wait_for_object(window)
wait_until("the recommended achievement", function() return world("quests", 242, "seen") == 1 end, 20)

-- He looks at another sheet while the stars still shine. The list can be scrolled all the same.
tap(window .. "/#Earn/Button")
tap(window .. "/#Tasks/Button")
wait_frames(60)
picture("tasks")
local function stars() return text_of(window .. "/#_commonTaskWidget/#_counterText") end
local completed = tonumber(stars():match("%d+"))
local list, row = window .. "/#_commonTaskWidget/#AllQuestsScrollList", window .. "/=Commander"
local place = place_of(row).y
scroll(1, list)
wait_until("the list", function() return math.abs(place_of(row).y - place) > 20 end, 5)
scroll(-1, list)
wait_frames(60)
local before = spice()
tap(window .. "/#_commonTaskWidget/#ClaimButton")
wait_until("the achievement", function() return world("quests", 242, "reward") == 1 end, 30)
expect("spice of the achievement", spice(), before + 25)
wait_frames(60)
picture("claimed")

-- The last of what is done has no button until the others are collected. A tap takes its reward all the same.
local waiting = place_of(window .. "/=Tap to collect")
before = spice()
tap_spot(waiting.x, waiting.y)
wait_until("the reward without a button", function() return spice() > before end, 10)
-- Their stars fly there.
wait_until("both stars", function() return tonumber(stars():match("%d+")) == completed + 2 end, 20)
local collected = stars()

tap(window .. "/#Earn/Button")
wait_frames(60)
picture("earn")
before = spice()
tap(window .. "/#_achievementWidget/#ClaimButton")
wait_until("the supplies", function() return world("quests", 3102, "waiting") == 1 end, 20)
expect("spice of the supply ship", spice(), before + 3)

tap(window .. "/#Fund/Button")
wait_frames(90)
picture("fund")
before = spice()
tap(window .. "/#_activateButton")
tap("UIFormMessageBox/#Yes")
wait_until("the fund", function() return world("user", "growth_fund", "enabled") == 1 end)
expect("the price of the fund", before - spice(), 250)
wait_until_closed("UIFormMessageBox")
before = spice()
tap(window .. "/#_growthFundWidget/#ClaimButton")
wait_until("the fund's first step", function() return world("user", "growth_fund", "rewards_taken") == 1 end, 20)
expect("spice of the growth fund", spice(), before + 30)
wait_frames(60)
picture("fund_claimed")
wait_until_sent()

restart()
wait_for_base()
tap("UIFormTasksButton/#Button")
wait_for_object(window)
wait_frames(60)
expect("completed tasks, after a restart", stars(), collected)

-- The window stays when the work of the selected building ends below it.
tap(window .. "/#Close")
settle()
local mine = object_of(30300)
command("upgrade", mine)
tap_object_for("30300_finish_now", mine)
tap("UIFormTasksButton/#Button")
wait_for_object(window)
finish(mine)
settle(60)
expect("whether the tasks are still there", sees(window), true)
