-- situation: customer
-- The player has found a ruby. An offer starts with the day, and he looks at it, and at what the shop has for money.
-- Nothing is sold, so his taps change nothing.
-- cannot bear offers: it follows one to its end
-- cannot bear work: it needs all his builders
wait_for_map()
pass(4)
settled_picture("ruby")
close_effects()
expect("the offer runs", world("first_offer", "common", "to") > now(), true)
tap("UIFormOffers/#Close") -- It opens by itself.
settled_picture("button")
tap("UIFormResources/#Offer")
rest(1)
picture("offer")
local spice = world("user", "resources", "spice")
tap("UIFormOffers/#Buy")
pass(1)
expect("spice", world("user", "resources", "spice"), spice)
tap("UIFormOffers/#Close")
settle()

local function press(name) tap(name) settle() end
press("UIFormShopButton/Button")
press("UIFormShop/#Supply")
settled_picture("club")
press("UIFormShop/#store_subscriptions/#More")
settled_picture("about_the_club")
press("UIFormMessageBox/#Yes")
for _, section in ipairs({ "special_offers", "rubin", "deduva" }) do
    scroll_to("UIFormShop/#" .. section .. "/#Button")
    settled_picture(section)
    press("UIFormShop/#" .. section .. "/#Button")
end
expect("spice after all", world("user", "resources", "spice"), spice)
press("UIFormShop/#Close")

-- What another store would do after a payment.
command("deliver_offer", 0, { kind = "first_offer", pack = "102" })
wait_for_object("UIFormOfferClaimedRewards")
settled_picture("claimed")
expect("spice of the pack", world("user", "resources", "spice"), spice + 800)

-- With two builders of his own he builds three things at once.
local function lent() return world("user", "store_subscription", "extra_builder_used") end
for id = 2, 4 do command("upgrade", id, {}) end
expect("the club's builder at work", lent(), 1)
command("finish_now", 2, {})
expect("the club's builder after that", lent(), 0)
wait_until_sent()
