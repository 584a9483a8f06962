using Ironvale.Engine.Audio;
using Ironvale.Engine.UI;
using Ironvale.Garage.Upgrades;
using Ironvale.Profile;
using Ironvale.Profile.Catalogue;
using Ironvale.UI.Framework;

namespace Ironvale.Garage;

/// <summary>
/// Says what wear does to a vehicle and when the vehicle has recovered, and sells its repair. How worn it is can be seen at its
/// picture (<see cref="UITankSelection"/>).
/// </summary>
/// <param name="condition">Says whether wear has an effect.</param>
/// <param name="timeLeft">The text for the time until the vehicle has recovered.</param>
/// <param name="repair">The button that sells the repair.</param>
internal sealed class RepairStand(Label condition, Label timeLeft, Button repair)
{
    private const string k_aboutWear = "UpgradePanel.tx_aboutWear";
    private const float k_explanationSeconds = 10;

    private float m_durability = GameConsts.k_maxDurability;

    /// <summary>Whether the vehicle is too worn to go into a match.</summary>
    public bool IsTooWorn => Durability.IsTooLow(m_durability);

    /// <summary>
    /// Shows the price of a repair on a button, in red if the player can't pay it. Without need of a repair there is no button.
    /// </summary>
    /// <param name="repair">The button.</param>
    /// <param name="text">The key of the text, which has a placeholder for the price.</param>
    /// <param name="isWorn">Whether the vehicle needs a repair.</param>
    public static void ShowPrice(Button repair, string text, bool isWorn)
    {
        var price = KvRemoteSettings.RepairCost;
        repair.Object.Active = repair.Interactable = isWorn;
        repair.Caption().Phrase = Phrase.Of(text, price);
        repair.Caption().Color = !PlayerDataManager.Instance!.CanPlayerAffordPurchase(price) ? Theme.Bad : Theme.Text;
    }

    /// <summary>Asks the player to pay for a repair.</summary>
    /// <param name="vehicleId">The id of the vehicle.</param>
    /// <param name="onRepaired">Called after the repair.</param>
    /// <param name="backAction">Called when the question closes, also after the repair.</param>
    public static void Sell(string vehicleId, Action onRepaired, Action? backAction) =>
        WindowsManager.Instance!.ShowConfirmPay(Offer.OfRepair(vehicleId), onRepaired, backAction);

    /// <summary>Sells a repair in a menu, which then shows the repaired vehicle's values.</summary>
    /// <param name="vehicleId">The id of the vehicle.</param>
    /// <param name="datasheet">The panel with the vehicle's values.</param>
    /// <param name="updateVehicleModel">Called when the values change.</param>
    /// <param name="goOn">Called after the repair, and when the player goes back instead; null for nothing.</param>
    public static void Sell(
        string vehicleId, UIDatasheet datasheet, Action<TankTypeDefinition>? updateVehicleModel, Action? goOn)
    {
        Sell(vehicleId, CallbackConfirmBayRapair, goOn);

        void CallbackConfirmBayRapair()
        {
            goOn?.Invoke();
            datasheet.AminateShowVehicleDataSheet(
                TankLibrary.GetTankDataForId(vehicleId),
                PlayerDataManager.Instance!.GetUnlockedTank(vehicleId),
                updateVehicleModel);
            AudioManager.Instance?.PlayBayItem();
        }
    }

    /// <summary>
    /// Tells a player who is offered a repair for the first time what wear does and how it ends. Less wear needs no explanation.
    /// </summary>
    /// <param name="owned">The vehicle that the player sees. One that isn't owned has no wear.</param>
    public static void ExplainOnce(UnlockTank owned)
    {
        if (owned.tankID.Length == 0 || owned.durability >= KvRemoteSettings.DurabilityToEnableRapair
            || kvPlayerPrefs.HasRead(k_aboutWear))
            return;
        kvPlayerPrefs.NoteRead(k_aboutWear);
        // Other messages may delay this one until the player looks at another vehicle, so it says which one it means.
        var name = Strings.GetValue(TankLibrary.GetTankDataForId(owned.tankID).name);
        WindowsManager.Toast(Strings.GetValue(k_aboutWear, name), k_explanationSeconds);
    }

    /// <summary>
    /// Offers the repair of a vehicle. Returns false if it needs none, which is always so for one that isn't owned.
    /// </summary>
    public bool Show(UnlockTank owned)
    {
        m_durability = owned.tankID.Length > 0 ? owned.durability : GameConsts.k_maxDurability;
        var isWorn = m_durability < KvRemoteSettings.DurabilityToEnableRapair;
        var losesPower = isWorn && LosesPower(owned);
        condition.Phrase = Phrase.Of(losesPower ? "UpgradePanel.tx_worn" : "UpgradePanel.tx_condition");
        ExplainOnce(owned);
        // How much the vehicle recovered while the program was closed is known only a moment after the start.
        timeLeft.Enabled = isWorn && TimeEventManager.isInit;
        ShowPrice(repair, "UpgradePanel.bb_repair", isWorn);
        if (isWorn)
            timeLeft.Phrase = Phrase.Of("UpgradePanel.txt_repairing", Durability.GetTimeRemaining(owned.durability).ToString2());
        return isWorn;
    }

    /// <summary>Whether wear already lowers the vehicle's speed or armour.</summary>
    private static bool LosesPower(UnlockTank owned)
    {
        var whole = TankLibrary.GetTankDataForId(owned.tankID);
        var worn = owned.ApplyAddOn(whole, applyDebuffer: true);
        whole = owned.ApplyAddOn(whole, applyDebuffer: false);
        return worn.speed < whole.speed || worn.armor < whole.armor;
    }
}
