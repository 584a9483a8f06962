/*
 * Checks that a saved value also reaches the player's other devices, unless it is listed as
 * staying on its own. A profile with a value in each saved property is packed as for the cloud,
 * unpacked, and merged into the store of a second device. Differences then names the properties
 * that did not arrive. It compares their written form, so lists count as equal when their contents
 * are, and it skips properties that are ignored in JSON or have no setter.
 */
using System.Reflection;
using System.Text.Json.Serialization;
using Ironvale.Profile;
using Ironvale.Profile.Catalogue;
using Ironvale.Profile.Saving;

namespace Ironvale.Tests.Profile;

public sealed class SavedValueTests : ProfileTest
{
    /// <summary>What each device has for itself. Everything else must reach the player's other devices.</summary>
    private static readonly string[] StaysOnTheDevice =
    [
        "settingsData", "rssRead", "DateLastNews", "ShowInitialTutorial", "IsMsgRateShow", "DateNextRate", "mergedState",
        "roundScore",
    ];

    [Fact]
    public void Each_saved_value_reaches_the_player_s_other_devices_unless_it_is_known_to_stay()
    {
        // Each value has to differ from that of a new profile, or its loss would go unnoticed.
        // That is why ShowInitialTutorial is false here and IsMsgRateShow is true.
        var sent = new DataStoreItem
        {
            UserID = "anna", Level = 2, playerName = "Ann", Points = 30, selectedTank = "lynx", currency = 4,
            unlockedTanks2 = [new() { tankID = "lynx" }], settingsData = new() { Lang = "pt" }, unlockedMultiplayerMaps = ["Bay"],
            gameAchievement = [new() { ID = "first" }], slots = [new() { ID = "mine" }], buffers = [new() { ID = "booster", timeLeft = 60 }],
            coinsTransactions =
            [
                new()
                {
                    transactionID = "a", coins = 4, score = 30, steelBox = 5, woodBox = 6, ironBox = 7, booster = "booster",
                    boosterCount = -1, dateTime = "2031-01-01 00:00:00Z",
                },
            ],
            nonConsumableItem = [new() { itemName = "mine" }], consumableItem = [new() { itemName = "booster", timeLife = 60 }],
            decalItem = [new() { itemName = "star" }], skinItem = [new() { itemName = "snow" }],
            levels = [new("harbour") { objectivesAchieved = [true] }], rssRead = ["news"], DateLastNews = 1, SteelBox = 5,
            WoodBox = 6, IronBox = 7, reward = 8, scoreKilled = 9, ShowInitialTutorial = false, IsMsgRateShow = true,
            DateNextRate = 10, mergedState = new("anna", 1), roundScore = 11, choices = new() { ["slots"] = 12 },
        };
        // With isSame, the result names the properties that still have their default. A property
        // added to DataStoreItem therefore fails here until it gets a value above.
        var unset = Differences(sent, new DataStoreItem(), isSame: true);
        Assert.True(unset.Length == 0, $"This test needs a value for {string.Join(", ", unset)}.");

        var here = new DataStore();
        here.selectCurrentPlayer("anna", "");
        // The name and the items are emptied so that a match at the end can only come from the
        // merge.
        here.playerDataStore.playerName = "";
        here.playerDataStore.nonConsumableItem = [];
        // The ledger travels apart from the rest of the profile, in a format of its own, and the
        // two are joined again here.
        var saved = FireBaseSaver.DataSnapshotUserToDataStore(
            ProfileFormat.Pack(FireBaseDataStoreItem.Of(sent)), LedgerFormat.Write(sent.coinsTransactions));
        here.Marge(saved, replace: true, join: false, sameDataUser: true);
        here.playerDataStore.LevelDataSerialize();
        var left = Differences(sent, here.playerDataStore);
        var lost = left.Except(StaysOnTheDevice).ToList();
        Assert.True(lost.Count == 0, $"{string.Join(", ", lost)} doesn't reach other devices. Add it to "
            + $"{nameof(FireBaseDataStoreItem)} and DataStore.Merge, or list it in {nameof(StaysOnTheDevice)}.");
        // This also catches the opposite case, a listed value that does arrive. The comparison
        // depends on order, so the list has to follow the order in which reflection returns the
        // properties.
        Assert.Equal(StaysOnTheDevice, left);
    }

    /// <summary>The names of the saved values that differ in two profiles, or of those that are the same.</summary>
    private static string[] Differences(DataStoreItem one, DataStoreItem other, bool isSame = false) =>
    [
        .. typeof(DataStoreItem).GetProperties()
            .Where(static value => value.CanWrite && value.GetCustomAttribute<JsonIgnoreAttribute>() is null)
            .Where(value => ProfileFormat.Write(value.GetValue(one)) == ProfileFormat.Write(value.GetValue(other)) == isSame)
            .Select(static value => value.Name),
    ];
}
