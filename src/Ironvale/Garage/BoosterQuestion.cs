using Ironvale.Engine.Audio;
using Ironvale.Foundation;
using Ironvale.Localisation;
using Ironvale.Profile;
using Ironvale.Profile.Catalogue;
using Ironvale.UI.Framework;

namespace Ironvale.Garage;

/// <summary>
/// Asks the player whether to start a booster now, in the garage and after a purchase. A booster is an item that works for a
/// limited time.
/// </summary>
internal static class BoosterQuestion
{
    private const float k_toastSeconds = 4;

    /// <summary>The key of a text that says that a booster can't start yet. It has a placeholder for another sentence.</summary>
    public const string Waits = "UpgradePanel.tx_boosterWaits";

    private static PlayerDataManager Player => PlayerDataManager.Instance!;

    /// <param name="booster">A booster that the player has.</param>
    /// <param name="news">What the player is told before the question; may be empty.</param>
    /// <param name="sound">The sound when the booster starts.</param>
    /// <param name="started">Called when the player has agreed.</param>
    public static void Ask(ConsumableItem booster, string news, AudioClip? sound, Action? started)
    {
        var name = ItemUpgradeBase.TextOf(booster)[0];
        var question = Strings.GetValue("UpgradePanel.ConfirmConsumable", name, booster.GetTimeLife().ToString2());
        WindowsManager.Instance!.ShowConfirmUsingItem(
            Strings.GetValue("UpgradePanel.ConfirmConsumableTitle"), $"{news}\n{question}".TrimStart(), booster.img, Start, null);

        void Start()
        {
            AudioManager.PlaySoundUI(sound);
            if (Player.BuffersAvaliable)
                Player.addInBuffer(booster);
            started?.Invoke();
        }
    }

    /// <summary>
    /// Tells the player how many of a bought booster there are now, and offers to start one if that is possible.
    /// </summary>
    /// <inheritdoc cref="Ask"/>
    public static void AskAfterPurchase(ConsumableItem booster, string name, AudioClip? sound, Action started)
    {
        var news = Strings.GetValue("UpgradePanel.tx_bought", Player.GetMyConsumableItem(booster.itemName)?.count ?? 0, name);
        if (Player.BuffersAvaliable && !Player.BufferInUse(booster.itemName))
            Ask(booster, news, sound, started);
        else
            WindowsManager.Answer(
                Player.BuffersAvaliable ? news : Strings.GetValue(Waits, news.TrimEnd('.')), k_toastSeconds);
    }
}
