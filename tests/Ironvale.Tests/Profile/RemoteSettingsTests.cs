/*
 * Checks that settings fetched at run time reach the prices, ranks, switches and addresses that
 * the game uses. Publish writes JSON to a file in the data folder, names that file in the start
 * options and runs a fetch, and the tests then read the catalogue or KvRemoteSettings. The test of
 * a first fetch without an answer does these steps itself, because the file has to be missing at
 * first.
 */
using Ironvale.Engine.Services;
using Ironvale.Profile;
using Ironvale.Profile.Catalogue;

namespace Ironvale.Tests.Profile;

public class RemoteSettingsTests : ProfileTest
{
    /// <summary>
    /// The name hides System.IO.File inside this class, so calls to that type are written in full.
    /// </summary>
    private static readonly string File = DataFolder.File("settings-of-the-test.json");

    public override void Dispose()
    {
        System.IO.File.Delete(File);
        System.IO.File.Delete(DataFolder.File("remote-settings.json"));
        base.Dispose();
    }

    [Fact]
    public void New_prices_ranks_and_switches_apply_while_the_game_runs()
    {
        var told = 0;
        TimeEventManager.addListener(GameConsts.K_EVENT_REMOVECONFIGCHANG, _ => told++);
        Publish("""
            {"PURCHASE.COINS_PER_TANK":500,"PURCHASE.COINS_PER_TANK_boar":7,"PURCHASE.LEVEL_TANK_boar":4,"VEHICLE.armorcar_ENABLED":false,
             "PURCHASE.COINS_PER_UPGRADE_FAMILY_MINE":30,"PURCHASE.COINS_PER_UPGRADE_INC_Mine":0,"NONCONSUMABLE.INC_MineSeek5_ENABLED":false}
            """);
        Assert.True(told > 0);
        // The boar has a price and a rank of its own, while the rhino falls back to the general
        // price of 500.
        Assert.Equal((7, 4, 500), (Vehicle("boar").cost, Vehicle("boar").minLevel, Vehicle("rhino").cost));
        Assert.False(Vehicle(Car).enabled);
        // A price of 0 counts as set: INC_Mine becomes free instead of taking the 30 of its
        // family, which INC_MineMore2 gets. No key covers INC_Engine1, so it stays at 150.
        Assert.Equal((0, 30, 150), (Upgrade("INC_Mine").cost, Upgrade("INC_MineMore2").cost, Upgrade("INC_Engine1").cost));
        Assert.False(Upgrade("INC_MineSeek5").Enabled);

        // Vehicles keep a withdrawn setting until the next start; items change immediately.
        Publish("{}");
        Assert.Equal((7, 400), (Vehicle("boar").cost, Upgrade("INC_Mine").cost));
    }

    [Fact]
    public void Without_any_settings_ranks_follow_their_curves()
    {
        Assert.Equal([0, 4000, 9849], new[] { 1, 2, 3 }.Select(KvRemoteSettings.PatentScore));
        Assert.Equal([0, 100, 149], new[] { 1, 2, 3 }.Select(KvRemoteSettings.GetAwardCoinsPerLevel));
        Assert.Equal("http://localhost:8079/rss/", KvRemoteSettings.RSSUrl);
    }

    [Fact]
    public void Each_version_can_have_addresses_of_its_own()
    {
        var version = Device.Version.Replace('.', '-');
        Publish(
            $$"""{"GAME.RSS_URL":" http://news.example.org ","GAME.MASTER_SERVER_DNS":"all","GAME.MASTER_SERVER_DNS_{{version}}":"mine"}""");
        // The address loses the spaces around it and gains a final slash.
        Assert.Equal(("http://news.example.org/", "mine"), (KvRemoteSettings.RSSUrl, KvRemoteSettings.MasterServerDns));
        Publish($$"""{"GAME.MASTER_SERVER_DNS":"all","GAME.MASTER_SERVER_DNS_{{version}}":""}""");
        // An empty value for the version counts as missing, so the general one applies.
        Assert.Equal("all", KvRemoteSettings.MasterServerDns);
    }

    [Fact]
    public void A_first_fetch_without_an_answer_is_tried_again()
    {
        StartOptions.Read(["-remoteSettings", File]);
        KvRemoteSettings.startHandles();
        GameLoop.StepFor(4);
        Assert.False(KvRemoteSettings.remoteInit);
        // The file appears only after the first attempt, and nothing here calls Fetch again, so
        // the retry has to come from KvRemoteSettings within the next four seconds.
        System.IO.File.WriteAllText(File, """{"DURABILITY.COINS_PER_REPAIR":5}""");
        GameLoop.StepFor(4);
        Assert.Equal((true, 5), (KvRemoteSettings.remoteInit, KvRemoteSettings.RepairCost));
    }

    private static void Publish(string settings)
    {
        System.IO.File.WriteAllText(File, settings);
        StartOptions.Read(["-remoteSettings", File]);
        KvRemoteSettings.startHandles();
        RemoteSettings.Fetch();
        GameLoop.StepFor(0.1);
    }

    private static TankTypeDefinition Vehicle(string id) => TankLibrary.GetTankDataForId(id);
}
