-- situation: invaded
-- He wins a camp and goes away without its prize. When he comes back, the invasion is over, and all of the prize and
-- his share of the squad's trophy lie in the inbox.
-- cannot bear letters: it takes the first ones
fly_to_invasion()
tap("UIFormInvasionCampaignEvent/#AttackButton")
wait_for_battle("ready")
deploy_army(-20)
finish_battle()
go_home()
wait_for_object("UIFormInvasionCampaignEvent/#ClaimButton")
be_away(4 * 86400)
wait_for_map()
settle()
tap("UIFormInboxButton/#Button")
scroll_to("UIFormMVVMInbox/=Squad trophy")
settled_picture("invasion_letters")
local letters = texts_of("UIFormMVVMInbox")
for _, prize in ipairs({ "Deduvas", "Bronze pack" }) do
    expect("whether it holds the prize " .. prize, letters:find(prize, 1, true) ~= nil, true)
end
