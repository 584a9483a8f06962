/*
 * Accounts, first steps, old files, the rating date and key bindings are checked through Data and
 * Player. Progress starts under an empty user id; the first account that is selected inherits it,
 * and TakeOver adds the progress of another id to an account later. Where a value has to be kept,
 * the test saves, restarts and reads it again, so that it can't come from memory.
 */
using Ironvale.Engine.Input;
using Ironvale.Profile;
using Ironvale.Profile.Saving;

namespace Ironvale.Tests.Profile;

public class PlayerTests : ProfileTest
{
    [Fact]
    public void The_first_account_takes_over_the_progress_made_without_one()
    {
        var renamed = "";
        Data.onRenameKeyUser += (from, to) => renamed += $"{from}>{to} ";
        Data.AddCurrency(5, "Round_M", "a", pAutoSave: false);
        Data.ReportAchievement("", GameConsts.achievement_first, pSilent: true);
        Data.selectCurrentPlayer("anna", "");
        // The profile without an id is renamed, not copied, so its 5 coins move to "anna" and the
        // event reports the change from "" to "anna".
        Assert.Equal((">anna ", 5, "anna"), (renamed, Data.Currency, Data.CurrentUserID));
        Data.selectCurrentPlayer("bob", "");
        // The second account starts empty, because the progress without an account has already
        // been taken.
        Assert.Equal((0, 2), (Data.Currency, Data.GetAllUserId().Length));
        Data.selectCurrentPlayer("anna", "bob");
        Assert.Equal(5, Data.Currency);
        Assert.Equal(["anna", "bob"], Data.GetAllUserId());
        Data.ReportAchievement("anna", GameConsts.achievement_first, pSilent: true);
        Save();
        // One step was reported under the empty id and one under "anna". The count of 2 shows that
        // the rename kept the first.
        Assert.Equal(2, Player.gameAchievement.Single().CurrentSteps);
        // An empty id doesn't sign anyone out: the current user stays.
        Data.selectCurrentPlayer("", "");
        Assert.Equal("anna", Data.CurrentUserID);
    }

    [Theory]
    [InlineData("guest")]
    [InlineData("")]
    public void Progress_under_another_id_joins_the_account_and_stays(string id)
    {
        Data.selectCurrentPlayer("anna", "");
        Data.AddCurrency(7, "Round_M", "b", pAutoSave: false);
        Own(Car);
        Data.selectCurrentPlayer("guest", "");
        Data.AddCurrency(5, "Round_M", "a", pAutoSave: false);
        Data.ReportAchievement("guest", GameConsts.achievement_first, pSilent: true);
        Own("lynx");
        Save();
        // The second row turns the guest's profile into one without an id, to show that TakeOver
        // accepts both.
        Data.GetPlayerData("guest")!.UserID = id;
        Data.selectCurrentPlayer("anna", "");
        Data.TakeOver(id);
        GameLoop.Step();
        Save();
        Restart();
        Assert.Equal(["anna"], Data.GetAllUserId());
        // The coins add up to 7 + 5 = 12, and the account's own vehicle stays before the one that
        // joins.
        Assert.Equal(
            (12, Car, "lynx", GameConsts.achievement_first),
            (Data.Currency, Player.unlockedTanks2[0].tankID, Player.unlockedTanks2[1].tankID, Player.gameAchievement.Single().ID));
    }

    [Theory]
    [InlineData("", "", true)]
    [InlineData("armorcar", "", true)]
    [InlineData("armorcar", "INC_Mine", false)]
    public void The_first_steps_are_over_with_a_vehicle_and_a_mine(string vehicle, string item, bool isShown)
    {
        if (vehicle.Length > 0)
            Own(vehicle);
        if (item.Length > 0)
            Player.nonConsumableItem.Add(Upgrade(item));
        Save();
        Restart();
        // The tutorial goes away when both a vehicle and the mine are there; a vehicle alone isn't
        // enough.
        Assert.Equal(isShown, Data.ShowInitialTutorial);
    }

    [Fact]
    public void Old_files_are_repaired_when_they_are_read()
    {
        // The last user's id picks "anna" although "bob" comes first. The missing name becomes
        // "Player", the missing rank 1, and the unknown vehicle "0" gives way to the first one
        // owned. A durability of 130 is cut to 100, the first of two levels with one id stays, and
        // the unknown field is skipped.
        var player = ProfileFormat.Read<DataStore>(
            """
            {"m_LastUserId":"anna","m_DataStoreItem":[{"UserID":"bob"},{"UserID":"anna","playerName":null,"selectedTank":"0","currency":7,
              "unlockedTanks2":[{"tankID":"boar","durability":130},{"tankID":"armorcar","durability":40}],
              "levels":[{"id":"a","objectivesAchieved":[true]},{"id":"a","objectivesAchieved":[]},{"id":"","objectivesAchieved":[]}],"unknown":[1,{}]}]}
            """).playerDataStore;
        Assert.Equal(
            ("anna", "Player", "boar", 1, 7),
            (player.UserID, player.playerName, player.selectedTank, player.Level, player.currency));
        Assert.Equal([100f, 40f], player.unlockedTanks2.Select(static tank => tank.durability));
        Assert.Equal([true], player.GetLevelData("a").objectivesAchieved);
        // A profile read without items gets these two.
        Assert.Equal(["SelectTank", "INC_SeekEnemy"], player.nonConsumableItem.Select(static item => item.itemName));
    }

    [Fact]
    public void The_player_is_first_asked_to_rate_the_game_after_three_days()
    {
        var asked = Data.DateNextRate;
        Assert.Equal(Clock.UtcNow.AddDays(3), asked.ToUniversalTime());
        // The date must stay fixed while time passes, or the question would be put off forever.
        GameLoop.StepFor(5);
        Assert.Equal(asked, Data.DateNextRate);
    }

    [Fact]
    public void Every_device_keeps_its_own_key_bindings()
    {
        using var actions = new Controls();
        var deadZone = 0.3f;
        // Nothing is saved for this device yet, so the dead zone and the bindings keep their
        // values.
        Data.LoadPlayActtions("Pad", actions, ref deadZone);
        Assert.Equal((0.3f, "Space"), (deadZone, actions.Keys));
        actions.Load("Fire=Key.Enter");
        Data.SavePlayActtions("Pad", actions, 0.1f);
        Data.SavePlayActtions("Other", actions, 0.5f);
        // Saving a device again replaces its entry, so 0.2 counts and the list keeps two devices
        // in their first order.
        Data.SavePlayActtions("Pad", actions, 0.2f);
        // The binding is put back to Space, so that Enter can come only from the saved profile.
        actions.Load("Fire=Key.Space");
        Save();
        Restart();
        Data.LoadPlayActtions("Pad", actions, ref deadZone);
        Assert.Equal((0.2f, "Enter"), (deadZone, actions.Keys));
        Assert.Equal(["Pad", "Other"], Player.settingsData.playerActions.Select(static saved => saved.DeviceName));
    }

    private sealed class Controls : ActionSet
    {
        public Controls() => AddButton("Fire", Key.Space);

        /// <summary>
        /// The saved text reads "Fire=Key.Enter", and cutting off the fixed start leaves the key's
        /// name. This works because there is a single button.
        /// </summary>
        public string Keys => Save().Trim()["Fire=Key.".Length..];
    }
}
