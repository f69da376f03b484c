-- situation: explorer
-- Wherever he wins something, all goes wrong in the moment in which he sees it. It is his all the same.
-- cannot bear anything: it counts what he owns
local tasks, port, passes = "UIFormQuestControlManager", "UIFormOrvantaPort", "UIFormMicroPass"
local function open_tasks(sheet)
    tap("UIFormTasksButton/#Button")
    wait_for_object(tasks)
    settle(60)
    if sheet then tap(tasks .. "/#" .. sheet .. "/Button") end
    settle(60)
end
local function keep(what, button) expect_to_keep(what, function() tap(button) end) end

wait_for_base()
command("save_val_to_model", 0, { obj = "invasion_campaign_tutorial", name = "state", val = 2 }) -- He knows invasions.
tap("UIFormRouletteButtons/#Roulette")
keep("the wheel's prize", "UIFormRoulette/#Spin")

open_tasks()
keep("a task's reward", tasks .. "/#_commonTaskWidget/#ClaimButton")
open_tasks("Earn")
keep("the supplies", tasks .. "/#_achievementWidget/#ClaimButton")
open_tasks("Earn")
tap(tasks .. "/#SeeVideoButtons")
tap("UIFormShowVideo/#YesButton")
wait_frames(10)
expect_to_keep("the reward of a video", function() end_video(true) end)
open_tasks("Fund")
tap(tasks .. "/#_activateButton")
tap("UIFormMessageBox/#Yes")
wait_until_closed("UIFormMessageBox")
keep("the growth fund's step", tasks .. "/#_growthFundWidget/#ClaimButton")

tap("UIFormMicroPassButton/#Button")
wait_for_object(passes .. "/#reward_1")
keep("a short pass's reward", passes .. "/#reward_1/#Free")
tap("UIFormOrvantaPassButton/#Button")
tap(port .. "/#ItemButton")
keep("a season's reward", "UIFormBuyGoldPass/#OkButton")

tell_and_wait("/practice/parcel", "box supply_box 1")
command("reload_inbox", 0, {})
tap("UIFormInboxButton/#Button")
keep("a letter's box", "UIFormMVVMInbox/=Collect")
tap("UIFormRanksButton/#Button")
tap("TopFriendsButton")
keep("the reward for friends", "UIFormTop/#GetRewardButton")

fly_out()
tap("UIFormCampaignAsteroidsButtons/#GetBonusButton")
keep("the star bonus", "UIFormSelectReward/#Action")
fly_out()
look_at_cell(-10, -8)
tap_cell(-21.5, -16.5)
tap("Button1")
keep("a partner's reward", "UIFormDeepIntegration/#ClaimButton")

fly_to_invasion()
tap("UIFormInvasionCampaignEvent/#AttackButton")
wait_for_battle("ready")
deploy_army(-20)
finish_battle()
go_home()
keep("a camp's prize", "UIFormInvasionCampaignEvent/#ClaimButton")
tap("UIFormInboxButton/#Button")
tap("UIFormMVVMInbox/=Collect") -- Its pack of cards comes first.
keep("a pack's cards", "UIFormPackInfo/#OpenButton")
