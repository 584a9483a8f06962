/*
 * Checks that a profile survives saving, restarting and damage to its files. Most tests change the
 * profile through Data, save it, and call Restart, which loads it from disk as a new start of the
 * program would. Main holds the latest save and Backup the one before, so a test needs two saves
 * before it can spoil Main and expect a recovery. One test decrypts the file by itself instead of
 * using the game's reader, which pins down the format on disk.
 */
using System.Security.Cryptography;
using System.Text;
using System.Text.Json;
using Ironvale.MasterServer.Core;
using Ironvale.Profile;
using Ironvale.Profile.Saving;
using Ironvale.Services;

namespace Ironvale.Tests.Profile;

public class SaveFileTests : ProfileTest
{
    private static readonly string Main = JsonSaver.GetSaveFilename();
    private static readonly string Backup = JsonSaver.GetSaveFilenameBkp();

    [Fact]
    public void A_profile_that_is_being_saved_does_not_change_with_the_players()
    {
        var player = new DataStoreItem();
        var saved = player.Copy();
        // The values are compared as objects, so this finds references that both profiles hold.
        // Value types and strings are left out because they can't change under the copy. A
        // property that is null in both counts as shared too, so a new player needs an object in
        // each.
        var shared = typeof(DataStoreItem).GetProperties()
            .Where(static one => !one.PropertyType.IsValueType && one.PropertyType != typeof(string))
            .Where(one => one.GetValue(player) == one.GetValue(saved)).Select(static one => one.Name).ToList();
        Assert.True(shared.Count == 0, $"Both have the same {string.Join(", ", shared)}. Copy it in DataStoreItem.Copy.");
    }

    [Fact]
    public void A_profile_survives_a_restart()
    {
        Own(Car);
        Data.SelectedTank = Car;
        Data.AddCurrency(700, "Round_M", "a", pAutoSave: false);
        Data.AddDecal(Car, "Star", "");
        // The flags are added to the record that GetLevelData returns, so it has to be the
        // profile's own record and not a copy.
        Data.GetLevelData("harbour").objectivesAchieved.AddRange([true, false]);
        Data.AddRoundCurrency("", 5);
        Data.AddRoundPoints("", 6);
        Data.Lang = "pt";
        // Quotes and letters outside ASCII show that the name is escaped and encoded without loss.
        Data.PlayerName = "Zoë \"Ω\"";
        Data.ReportAchievement("", GameConsts.achievement_first, pSilent: true);
        Save();
        var saved = ProfileFormat.Write(Data.m_Data.Copy());

        Restart();
        Assert.Equal(700, Data.Currency);
        Assert.Equal("Star", Data.SelectedDecal(Car, pPatentDecal: false));
        Assert.Equal([true, false], Data.GetLevelData("harbour").objectivesAchieved);
        Assert.Equal("Zoë \"Ω\"", Data.PlayerName);
        Assert.Equal([GameConsts.achievement_first], Data.GetUnlockAchievements().Select(static one => one.ID));
        // Of the running round, the score is saved but the coins are not.
        Assert.Equal((0, 6u), (Player.roundCurrency, Player.roundScore));
        Assert.Equal("", Data.GetUnlockedTank("unknown").tankID);
        // This comes after the lookups above, so one that added a record to the profile, such as
        // that of the unknown tank, would show up here.
        Assert.Equal(WithoutTime(saved), WithoutTime(ProfileFormat.Write(Data.m_Data.Copy())));
        Assert.Empty(Complaints);
    }

    [Fact]
    public void Gifts_maps_and_read_news_are_saved_at_once()
    {
        // Save is never called in this test, so each change has to reach the disk by itself before
        // the restart that follows it.
        var news = new RssReader.Item { guid = "news" };
        StarterKit.GiveTo(Data);
        Restart();
        Assert.Equal([Car], Data.GetUnlockedTanks().Select(static tank => tank.tankID));
        Data.SetMapUnlocked("map", pUnlock: true);
        Restart();
        Data.markReadRss(news);
        Restart();
        Assert.True(Data.IsMapUnlocked("map") && Data.isReadRss(news));
    }

    [Fact]
    public void The_saved_file_can_be_read_with_the_key_of_its_device()
    {
        Own(Car);
        Data.AddCurrency(5, "Round_M", "a", pAutoSave: false);
        Save();
        var file = File.ReadAllBytes(Main);
        using var aes = Aes.Create();
        // The key is derived here independently of the game's code. A change to the salt, the 1000
        // rounds, the hash or the key length there would leave existing saves unreadable, and this
        // test would fail.
        aes.Key = Rfc2898DeriveBytes.Pbkdf2(
            Encoding.ASCII.GetBytes(File.ReadAllText(DataFolder.File("device-id"))),
            Convert.FromHexString("9C41E07B5DA2386FF1167C93B80E4AD52765C8BE0F9A31D4E27286AB5B40FD19"), 1000,
            HashAlgorithmName.SHA1, 32);
        // The first 16 bytes are the initialization vector, and the rest is the encrypted JSON.
        using var text = JsonDocument.Parse(aes.DecryptCbc(file.AsSpan(16), file.AsSpan(0, 16)));

        var store = text.RootElement;
        AssertHas("m_LastUserId m_timestamp m_DataStoreItem PersistentEvents", store);
        // The time is stored as a Windows file time in UTC. The exact comparison needs a clock
        // that stands still between the save and this line.
        Assert.Equal(Clock.UtcNow, DateTime.FromFileTimeUtc(store.GetProperty("m_timestamp").GetInt64()));
        var player = store.GetProperty("m_DataStoreItem")[0];
        // Existing saves are read by these names, so their spelling has to stay exactly as it is.
        AssertHas(
            "UserID Level playerName Points selectedTank currency unlockedTanks2 settingsData unlockedMultiplayerMaps gameAchievement "
            + "coinsTransactions slots buffers nonConsumableItem consumableItem decalItem skinItem levels rssRead DateLastNews SteelBox WoodBox "
            + "IronBox reward scoreKilled ShowInitialTutorial IsMsgRateShow DateNextRate roundScore",
            player);
        AssertHas(
            "tankID durability addOnSpeed addOnArmor addOnExplosion addOnFireLaucher addOnFiresPerSecond selectedDecal selectedSkin UpgradeItem",
            player.GetProperty("unlockedTanks2")[0]);
        Assert.Equal(2, player.GetProperty("unlockedTanks2")[0].GetProperty("UpgradeItem").GetArrayLength());
        AssertHas(
            "transactionID coins score woodBox steelBox ironBox dateTime source",
            player.GetProperty("coinsTransactions")[0]);
        var radar = player.GetProperty("nonConsumableItem")[1];
        AssertHas(
            "m_itemName m_enable m_imgResource2 m_isSelect m_cost m_minLevel m_ShowDesc m_DescTag m_ShowMyDatasheet m_ShowTankDatasheet m_family "
            + "m_ExclusiveInFamily m_preReqStr artefactType autoCreateFrefab weaponID addOnRangeView addOnRangeInpact addOnFireLaucher addOnLife "
            + "addOnExplosionForce addOnSpeed addOnArmor addOnFiresPerSecond addCount",
            radar);
        // Family and type are stored as numbers, so giving the enum members new numbers would
        // change the meaning of existing saves.
        Assert.Equal(("INC_SeekEnemy", 4, 11), (
            radar.GetProperty("m_itemName").GetString(), radar.GetProperty("m_family").GetInt32(),
            radar.GetProperty("artefactType").GetInt32()));
    }

    [Fact]
    public void The_backup_is_the_save_before_the_last_and_no_temporary_file_stays()
    {
        Save();
        Assert.False(File.Exists(Backup));
        var first = File.ReadAllBytes(Main);
        for (var number = 1; number <= 5; number++)
        {
            Data.PlayerName = $"{number}";
            // The saves are not awaited. They still have to run in order, each with the name as it
            // was at its call, or the backup would not hold 4 while the main file holds 5. The
            // restart must also not read before the last one is done.
            Data.SaveDataAsync();
        }
        Restart();
        Assert.Equal("5", Data.PlayerName);
        File.Delete(Main);
        Restart();
        Assert.Equal("4", Data.PlayerName);
        // Each save needs a fresh vector, so these bytes must differ between two saves.
        Assert.NotEqual(first[..16], File.ReadAllBytes(Backup)[..16]);
        // A temporary file is recognized by a name that is a GUID.
        Assert.DoesNotContain(Directory.GetFiles(DataFolder.Path), file => Guid.TryParse(Path.GetFileName(file), out _));
    }

    [Fact]
    public void A_game_server_leaves_the_profile_of_its_machine_s_player_alone()
    {
        SaveAs("player");
        Svm.Args = new SvmArgs(["ironvale", "-svmSpawnCode", "k7"]);
        SaveAs("server");
        // The arguments are reset before the restart, so that the profile is loaded as the
        // player's again. Had the server written to the same file, the name would now be "server".
        Svm.Args = new SvmArgs();
        Restart();
        Assert.Equal("player", Data.PlayerName);
    }

    /// <summary>
    /// Each case breaks reading at another point. Cutting 20 bytes leaves a length that is no
    /// multiple of the 16-byte block. Changing byte 40 garbles the second encrypted block and one
    /// bit of the third, but the padding at the end stays valid, so decryption alone reports
    /// nothing. Random bytes of the same length stand for a file encrypted with another key.
    /// </summary>
    public static TheoryData<string, Func<byte[], byte[]>> Damages => new()
    {
        { "cut", static file => file[..^20] },
        { "empty", static _ => [] },
        { "only the vector", static file => file[..16] },
        { "one byte changed", static file => [.. file[..40], (byte)(file[40] ^ 1), .. file[41..]] },
        { "of another device", static file => RandomNumberGenerator.GetBytes(file.Length) },
    };

    [Theory]
    [MemberData(nameof(Damages))]
    public void A_damaged_file_costs_no_more_than_the_last_save(string damage, Func<byte[], byte[]> spoil)
    {
        SaveAs("before");
        SaveAs("last");
        File.WriteAllBytes(Main, spoil(File.ReadAllBytes(Main)));
        Restart();
        Assert.True(Data.PlayerName == "before", damage);
        Assert.Single(Directory.GetFiles(DataFolder.Path, "tanks.sav_bk_*"));

        // The damaged file must not replace the backup, which is the only good file left.
        var good = File.ReadAllBytes(Backup);
        SaveAs("new");
        Assert.Equal(good, File.ReadAllBytes(Backup));
        // With a sound main file in place again, the backup follows as usual: this save moves
        // "new" into it.
        SaveAs("newer");
        File.Delete(Main);
        Restart();
        Assert.Equal("new", Data.PlayerName);
    }

    [Fact]
    public void The_game_starts_with_a_new_player_when_both_files_are_damaged()
    {
        SaveAs("a");
        SaveAs("b");
        // One byte is too short to hold even the vector.
        File.WriteAllText(Main, "?");
        File.WriteAllText(Backup, "?");
        Restart();
        Assert.Equal(DataStoreItem.defaultName, Data.PlayerName);
        SaveAs("c");
        Restart();
        Assert.Equal("c", Data.PlayerName);
    }

    private static void SaveAs(string name)
    {
        Data.PlayerName = name;
        Save();
    }

    /// <summary>Fails if a record lacks a name that earlier versions of the game wrote. New names may come.</summary>
    private static void AssertHas(string names, JsonElement record) =>
        Assert.Empty(names.Split(' ').Except(record.EnumerateObject().Select(static value => value.Name)));

    /// <summary>
    /// Cuts off what comes before the players, including the time of the save, which would differ
    /// between two writes of the same profile.
    /// </summary>
    private static string WithoutTime(string saved) => saved[saved.IndexOf("m_DataStoreItem", StringComparison.Ordinal)..];
}
