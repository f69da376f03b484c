-- situation: returned
-- A returned player sees his daily deduvas in the shop. A hero's card leads him to the packs of cards. At last his offer
-- ends.
local function press(name) tap(name) settle(25) end
wait_for_base()
press("UIFormShopButton/Button")
press("UIFormShop/#Supply")
pass(4) -- It scrolls to the deduvas by itself.
expect("the subscription that runs", text_of("UIFormShop/#deduva/#DaysLeft"), "Days left: 24")
expect("the usual pack", text_of("UIFormShop/#deduva/#OldCounter"), "200")
settled_picture("sale")
press("UIFormShop/#Close")

open_building_card(object_of(46200), false)
tap(card .. "/#SkinsHolder/Content/3101")
wait_frames(15)
tap(card .. "/#SkinFragmentsItem")
settle(25)
press("UIFormMVVMFragmentsInfo/=Show me")
wait_for_object("UIFormShop/#containers/#Button")
pass(4)
expect("what keeps him from a pack", hindrance("UIFormShop/#containers/#Button"), "")
settled_picture("packs")
press("UIFormShop/#Close")

expect("the offer of the returned player", world("quests", 3201, "status"), 1)
pass(3600)
wait_until("the offer has ended", function() return world("quests", 3201, "status") == 2 end, 20)
expect("his larger pack", world("user", "bonus_deduva", 1111122), 0)
wait_until_sent()
