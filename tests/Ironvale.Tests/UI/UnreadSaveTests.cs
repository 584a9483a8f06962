/*
 * Damages the save, and in one case its backup too, then restarts and checks that a message
 * explains the loss before the menu tutorial may begin.
 */
using Ironvale.Content.Panels;
using Ironvale.Engine.Input;
using Ironvale.Profile;
using Ironvale.Profile.Saving;

namespace Ironvale.Tests.UI;

public sealed class UnreadSaveTests : ScreenTest
{
    [Theory]
    [InlineData(false, "you have 677 coins")]
    [InlineData(true, "starts from the beginning")]
    public void A_player_whose_save_is_damaged_reads_that_before_anything_else_begins(bool isBackupDamaged, string text)
    {
        // The second save makes the first one the backup. The file then holds 787 coins and the
        // backup 677, which is the number in the message.
        EarnAndSave(677);
        EarnAndSave(110);
        File.AppendAllText(JsonSaver.GetSaveFilename(), "x");
        if (isBackupDamaged)
            File.AppendAllText(JsonSaver.GetSaveFilenameBkp(), "x");
        Restart();
        var windows = Screens.Place();
        windows.StartWindowsManager();
        GameLoop.StepFor(2);
        Assert.Contains(text, windows.m_infoPanel!.infoText.Text);
        Assert.False(windows.m_MenuTutorial!.IsPending);
        Tap(Key.Enter);
        GameLoop.StepFor(2);
        Assert.False(windows.AnyModalActive());
        // With no save left the player counts as new, so the tutorial waits.
        Assert.Equal(isBackupDamaged, windows.m_MenuTutorial.IsPending);
    }

    private static void EarnAndSave(int coins)
    {
        var player = PlayerDataManager.Instance!;
        player.AddCurrency(coins, "Round_M", $"{coins}", pAutoSave: false);
        player.SaveDataAsync().Wait();
    }
}
