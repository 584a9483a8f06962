using Ironvale.Profile.Catalogue;

namespace Ironvale.Profile;

/// <summary>
/// Something that the player can buy. <see cref="Buy"/> pays for it and hands it over before anything is saved, so that coins and
/// goods agree in every save.
/// </summary>
/// <param name="Product">The id of the product, which the ledger names.</param>
/// <param name="Price">The price in coins.</param>
/// <param name="Payment">The id of the payment, from <see cref="PaymentId"/>.</param>
/// <param name="HandOver">Gives the product to the player, without saving.</param>
public sealed record Offer(string Product, int Price, string Payment, Action HandOver)
{
    private const string k_source = "Game";

    private static PlayerDataManager Player => PlayerDataManager.Instance!;

    /// <summary>The question before the payment, in the player's language.</summary>
    public string Question { get; init; } = "";

    /// <summary>What keeps the player from using the product at once, in the player's language; empty for nothing.</summary>
    public string Hindrance { get; init; } = "";

    public bool IsAffordable => Player.CanPlayerAffordPurchase(Price);

    /// <summary>A vehicle. It becomes the selected one.</summary>
    public static Offer OfVehicle(TankTypeDefinition vehicle)
    {
        var payment = PaymentId.Of(vehicle.id);
        return new Offer(vehicle.id, vehicle.cost, payment, () =>
        {
            Player.SelectedTank = vehicle.id;
            Player.Give(vehicle, "Gold", payment);
        })
        {
            Question = Strings.GetValue("BayConfirmPanel.tx_msg", Strings.GetValue(vehicle.name)),
        };
    }

    /// <summary>Any item but a vehicle.</summary>
    /// <param name="item">The catalogue's item.</param>
    /// <param name="tankId">The player's vehicle that is to carry the item, or that an upgrade improves.</param>
    public static Offer OfItem(IItemUpgrade item, string tankId) =>
        new(item.itemName, PriceOf(item), PaymentId.Of(item, tankId), () => Player.Give(item, tankId, k_source))
        {
            Question = Strings.GetValue("BayConfirmPanel.tx_msg", ItemUpgradeBase.TextOf(item)[0]),
            Hindrance = item switch
            {
                NonConsumableItem { isSelect: true } when !Player.HasFreeSlot(tankId) => Strings.GetValue(
                    "BayConfirmPanel.tx_noPlace", Strings.GetValue(TankLibrary.GetTankDataForId(tankId).name)),
                ConsumableItem when !Player.BuffersAvaliable => Strings.GetValue("BayConfirmPanel.tx_boosterWaits"),
                _ => "",
            },
        };

    /// <summary>The repair of one of the player's vehicles.</summary>
    public static Offer OfRepair(string tankId) =>
        new(GameConsts.k_RepairTank + tankId, KvRemoteSettings.RepairCost, PaymentId.OfService(), () =>
            Player.RepairTank(tankId, pAutoSave: false))
        {
            Question = Strings.GetValue("BayConfirmPanel.tx_RepairMsg", Durability.GetTimeRemaining(tankId).ToString2()),
        };

    /// <summary>
    /// The price of an item. For mines, machine-gun stands, drones and radars it doubles with each item of the family that the
    /// player owns, up to a limit.
    /// </summary>
    public static int PriceOf(IItemUpgrade item)
    {
        if (item.family == itemFamily.Vehicle)
            return item.cost;
        var owned = item.family is itemFamily.Mine or itemFamily.MgStand or itemFamily.Drone or itemFamily.Radar
            ? Player.GetMyNonConsumableItems().Count(mine => mine.family == item.family)
            : 0;
        return (int)Math.Round(Math.Min(KvRemoteSettings.MAX_COINS_PER_UPGRADE, Math.Pow(2, owned) * item.cost));
    }

    /// <summary>Pays, hands over and saves. Returns false, and does nothing, if the player has too few coins.</summary>
    /// <param name="forWhatIsThere">
    /// Whether a player who has fewer coins pays what is there, so that the first steps can go on and vehicles be repaired.
    /// </param>
    public bool Buy(bool forWhatIsThere = false)
    {
        if (!IsAffordable && !forWhatIsThere)
            return false;
        Player.RemoveCurrency(Math.Min(Price, Player.Currency), "Bay - " + Product, Payment, pAutoSave: false);
        try
        {
            HandOver();
        }
        finally
        {
            Player.SaveDataAsync();
        }
        return true;
    }
}
