-- situation: collector
-- The player buys a shield, a pack of cards and minerals in the shop, where new gold packs arrive.
local function press(name) tap(name) settle(25) end
wait_for_base()
press("UIFormShopButton/Button")
press("UIFormShop/#Shield")
press("UIFormShop/#Root")
press("UIFormMessageBox/#Yes")
expect_soon("the shield's end", function() return world("user", "other", "shield") > now() end, true)
press("UIFormShopButton/Button")
press("UIFormShop/#Supply")
expect("gold packs", world("shop_containers", 2, "count"), 0)
pass(190) -- The page stays open while time goes by.
expect("new gold packs", world("shop_containers", 2, "count") > 0, true)
local info = "UIFormShop/#for_resources_daily_offers/#InfoButton"
scroll_to(info)
press(info)
settled_picture("dark_matter")
press(info)

local offer = "UIFormShop/#for_resources_daily_offers/#Button"
local stock = world("daily_offers", "offer_1", "count")
scroll_to(offer)
tap_twice(offer) -- An impatient player buys it once.
tap_twice("UIFormMessageBox/#Yes")
settle()
expect("the stock of the first offer", world("daily_offers", "offer_1", "count"), stock - 1)

scroll_to("UIFormShop/#containers/#InfoButton")
press("UIFormShop/#containers/#InfoButton")
settled_picture("pack")
press("UIFormPackInfo/#Close")
scroll_to("UIFormShop/#containers/#Button")
settled_picture("packs")
local spice = world("user", "resources", "spice")
press("UIFormShop/#containers/#Button")
press("UIFormMessageBox/#Yes")
close_effects() -- Each card is new, and the next one waits until it has been seen.
wait_for_object("UIFormPackInfo/#PackContentCloseButton")
settled_picture("cards")
press("UIFormPackInfo/#PackContentCloseButton")
expect("the price of the pack", spice - world("user", "resources", "spice"), 20)

local minerals = world("user", "resources", "minerals")
scroll_to("UIFormShop/#minerals/#Button")
press("UIFormShop/#minerals/#Button")
press("UIFormMessageBox/#Yes")
expect("minerals", world("user", "resources", "minerals") > minerals, true)
wait_until_sent()
