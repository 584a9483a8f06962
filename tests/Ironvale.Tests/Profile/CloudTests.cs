using System.Text.Json;
using Ironvale.Peers;
using Ironvale.Players;
using Ironvale.Profile;
using Ironvale.Profile.Catalogue;
using Ironvale.Profile.Saving;
using Microsoft.Data.Sqlite;

namespace Ironvale.Tests.Profile;

/// <summary>Several devices that share one cloud.</summary>
public sealed class CloudTests : PeerWorld
{
    private readonly string folder = Directory.CreateTempSubdirectory("ironvale-cloud-").FullName;
    private int devices;

    private string Cloud => Path.Combine(folder, "cloud.db");

    public override void Dispose()
    {
        base.Dispose();
        Directory.Delete(folder, recursive: true);
    }

    [Theory]
    [InlineData(1)]
    [InlineData(2)]
    [InlineData(3)]
    [InlineData(4)]
    public void Two_devices_of_a_player_end_with_the_same_profile_whatever_the_order_of_their_saves(int seed)
    {
        var random = new Random(seed);
        Peer[] both = [AddDevice("anna"), AddDevice("anna")];
        for (var i = 0; i < 60; i++)
        {
            var device = both[random.Next(2)];
            var number = random.Next(1000);
            var chance = random.Next(10);
            device.Do(() => Gadget.Play(number));
            if (chance < 4)
                device.Do(() => Gadget.Save());
            if (chance == 9)
                device.Do(() => Gadget.Listen());
        }
        random.Shuffle(both);
        foreach (var device in both)
            device.Do(() => Gadget.Save());
        AssertSame(both);
    }

    [Fact]
    public void The_cloud_keeps_everything_that_a_player_has()
    {
        var cloud = new FireBaseDataStoreItem
        {
            Level = 2, playerName = "Ann", Score = 30, selectedTank = "lynx", currency = 4, SteelBox = 5, WoodBox = 6,
            IronBox = 7,
            reward = 8, scoreKilled = 9, unlockedTanks2 = [new UnlockTank { tankID = "lynx" }], unlockedMultiplayerMaps = ["Bay"],
            slots = [new SlotItem()], buffers = [new SlotItem()], nonConsumableItem = [new NonConsumableItem()],
            consumableItem = [new ConsumableItem()], decalItem = [new DecalItem()], skinItem = [new SkinItem()],
        };
        var player = new DataStoreItem();
        cloud.CopyTo(player);
        Assert.Equal(ProfileFormat.Write(cloud), ProfileFormat.Write(FireBaseDataStoreItem.Of(player)));
    }

    [Fact]
    public void The_first_sign_in_sends_the_whole_profile_to_its_account()
    {
        var device = AddDevice();
        device.Do(() => Gadget.Play(8));
        device.Do(() => Gadget.Save());
        Assert.Empty(ReadCloud());
        var user = device.Get(() => Gadget.SignIn("anna"));
        device.Do(() => Gadget.Listen());
        device.Do(() => Gadget.Save());
        device.Do(() => Gadget.Listen());

        var cloud = ReadCloud();
        var id = device.Get(() => Device.Id);
        var entry = cloud.Keys.Single(static path => path.Contains("coinsTransactions"));
        Assert.Equal(
            new[] { $"/devices/{id}", $"/users/{user}/DataStoreItem", $"/users/{user}/timestamp", entry }.Order(),
            cloud.Keys.Order());
        Assert.StartsWith($"/users/{user}/coinsTransactions/", entry);
        AssertHas("transactionID coins score woodBox steelBox ironBox dateTime source", cloud[entry]);
        AssertHas("timestamp LastUserId settingsData", cloud[$"/devices/{id}"]);
        AssertHas(
            "UserID Level playerName Score selectedTank currency unlockedTanks2 unlockedMultiplayerMaps gameAchievement slots buffers "
            + "nonConsumableItem consumableItem decalItem skinItem levels SteelBox WoodBox IronBox reward scoreKilled",
            cloud[$"/users/{user}/DataStoreItem"]);
        Assert.Equal(108, cloud[$"/users/{user}/DataStoreItem"].GetProperty("currency").GetInt32());
        Assert.Equal(cloud[$"/devices/{id}"].GetProperty("timestamp").GetInt64(), cloud[$"/users/{user}/timestamp"].GetInt64());
        Assert.Equal(device.Get(() => Gadget.Data.m_Data.timestamp), cloud[$"/users/{user}/timestamp"].GetInt64());
    }

    [Fact]
    public void Changes_that_the_cloud_refused_are_sent_again()
    {
        var device = AddDevice("anna");
        var other = AddDevice("anna");
        device.Do(() => Gadget.Listen());
        device.Do(() => Gadget.Play(8));
        RunInCloud("ALTER TABLE nodes RENAME TO lost");
        device.Do(() => Gadget.Save());
        // The device may have tried to read first. It doesn't write before it has read the cloud's data.
        Assert.Contains(
            device.Complaints,
            static text => text.StartsWith("user coinsTransactions") || text.StartsWith("users GetValueAsync"));
        RunInCloud("ALTER TABLE lost RENAME TO nodes");
        Assert.Equal(0, other.Get(() => Gadget.Data.Currency));
        device.Do(() => Gadget.Save());
        AssertSame(device, other);
        Assert.Equal(108, other.Get(() => Gadget.Data.Currency));
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_program_that_ends_while_another_device_saves_too_loses_nothing(bool isHeardDuringTheSave)
    {
        var device = AddDevice("anna");
        var other = AddDevice("anna");
        AssertSame(device, other);
        other.Do(() => Gadget.Play(8));
        device.Do(() => Gadget.BeginSave());
        other.Do(() => Gadget.Save());
        if (isHeardDuringTheSave)
            device.Do(() => Gadget.Listen());
        device.Do(() => Gadget.EndSave());
        Restart(device);
        Assert.Equal(108, device.Get(() => Gadget.Data.Currency));
    }

    [Fact]
    public void A_full_disk_doesn_t_keep_a_profile_from_the_cloud()
    {
        var device = AddDevice("anna");
        device.Do(() => Gadget.Listen());
        device.Do(() => Directory.CreateDirectory(JsonSaver.GetTempSaveFilename()));
        device.Do(() => Gadget.Play(8));
        device.Do(() => Gadget.Save());
        var profile = ReadCloud().Single(static entry => entry.Key.EndsWith("DataStoreItem", StringComparison.Ordinal)).Value;
        Assert.Equal(108, profile.GetProperty("currency").GetInt32());
    }

    [Fact]
    public void Other_devices_hear_of_a_save_before_a_crash_when_the_crashed_program_starts_again()
    {
        var device = AddDevice("anna");
        var other = AddDevice("anna");
        AssertSame(device, other);
        device.Do(() => Gadget.Play(8));
        RunInCloud("""
            CREATE TRIGGER crash BEFORE INSERT ON nodes WHEN NEW.path LIKE '/users/%/timestamp'
            BEGIN SELECT RAISE(ABORT, 'The program has crashed.'); END
            """);
        device.Do(() => Gadget.Save());
        RunInCloud("DROP TRIGGER crash");
        Restart(device);
        other.Do(() => Gadget.Listen());
        Assert.Equal(108, other.Get(() => Gadget.Data.Currency));
    }

    [Fact]
    public void A_device_that_cannot_read_the_cloud_yet_does_not_write_to_it()
    {
        var device = AddDevice("anna");
        var other = AddDevice();
        device.Do(() => Gadget.Play(3));
        device.Do(() => Gadget.Save());
        device.Do(() => Gadget.Listen());
        RunInCloud("ALTER TABLE nodes RENAME TO lost");
        other.Do(() => Gadget.SignIn("anna"));
        other.Do(() => Gadget.Listen());
        RunInCloud("ALTER TABLE lost RENAME TO nodes");
        other.Do(() => Gadget.Save());
        Assert.Contains("vehicle3", ReadCloud().Single(static node => node.Key.EndsWith("DataStoreItem")).Value.ToString());
        AssertSame(device, other);
        Assert.True(other.Get(() => Gadget.Data.IsTankUnlocked("vehicle3")));
    }

    [Fact]
    public void News_from_other_devices_change_a_profile_only_while_a_frame_runs()
    {
        var device = AddDevice("anna");
        var other = AddDevice("anna");
        device.Do(() => Gadget.Listen());
        other.Do(() => Gadget.Listen());
        device.Do(() => Gadget.Play(8));
        device.Do(() => Gadget.Save());
        Assert.Equal(108, other.Get(() => Gadget.ListenBetweenFrames()));
    }

    [Fact]
    public void A_box_is_opened_on_one_device_only()
    {
        var device = AddDevice("anna");
        var other = AddDevice("anna");
        Assert.False(device.Get(() => Gadget.OpenBox()));
        device.Do(() => Gadget.Play(2));
        device.Do(() => Gadget.Save());
        AssertSame(device, other);
        Assert.True(other.Get(() => Gadget.OpenBox()));
        Assert.False(device.Get(() => Gadget.OpenBox()));
        other.Do(() => Gadget.Save());
        AssertSame(device, other);
        Assert.Equal(0, device.Get(() => Gadget.Data.GetCountBox(MaterialEnum.all)));
    }

    [Fact]
    public void Opening_a_box_keeps_the_boxes_that_the_cloud_has_not_received()
    {
        var device = AddDevice("anna");
        device.Do(() => Gadget.Listen());
        device.Do(() => Gadget.Play(2));
        device.Do(() => Gadget.Save());
        device.Do(() => Gadget.Play(2));
        Assert.True(device.Get(() => Gadget.OpenBox()));
        Assert.Equal(1, device.Get(() => Gadget.Data.GetCountBox(MaterialEnum.all)));
    }

    [Fact]
    public void A_rank_that_is_reached_on_two_devices_is_paid_once()
    {
        var device = AddDevice("anna");
        var other = AddDevice("anna");
        device.Do(() => Gadget.Rise());
        other.Do(() => Gadget.Rise());
        var coins = device.Get(() => Gadget.Data.Currency);
        device.Do(() => Gadget.Save());
        other.Do(() => Gadget.Save());
        AssertSame(device, other);
        Assert.Equal((2, coins), device.Get(() => (Gadget.Data.Level, Gadget.Data.Currency)));
    }

    [Fact]
    public void A_vehicle_that_is_bought_on_two_devices_is_paid_once_and_boosters_each_time()
    {
        var device = AddDevice("anna");
        var other = AddDevice("anna");
        device.Do(() => Gadget.Play(0));
        device.Do(() => Gadget.Save());
        AssertSame(device, other);
        // The price may have changed in between. Then both devices end with the same one of the two payments.
        device.Do(() => Gadget.Buy(60));
        other.Do(() => Gadget.Buy(50));
        device.Do(() => Gadget.Save());
        other.Do(() => Gadget.Save());
        AssertSame(device, other);
        Assert.Contains(device.Get(() => Gadget.Data.Currency), (int[])[100 - 60 - 5 - 5, 100 - 50 - 5 - 5]);
    }

    [Fact]
    public void The_profile_of_one_player_is_never_saved_in_the_account_of_another()
    {
        var bobs = AddDevice("bob");
        bobs.Do(() => Gadget.Play(8));
        bobs.Do(() => Gadget.Save());
        bobs.Do(() => Gadget.Listen());

        var device = AddDevice("anna");
        device.Do(() => Gadget.Play(0));
        device.Do(() => Gadget.Save());
        // The cloud knows of the new player before the game does.
        device.Do(() => Gadget.EnterCloud("bob"));
        device.Do(() => Gadget.Save());
        AssertSame(bobs);
        Assert.Equal(108, bobs.Get(() => Gadget.Data.Currency));
        device.Do(() => Gadget.SignIn("bob"));
        AssertSame(bobs, device);
        device.Do(() => Gadget.SignIn("anna"));
        Assert.Equal(100, device.Get(() => Gadget.Data.Currency));
    }

    [Fact]
    public void A_late_answer_of_the_cloud_does_not_change_the_profile_of_the_next_player()
    {
        var other = AddDevice("anna");
        var device = AddDevice("bob");
        device.Do(() => Gadget.Listen());
        var bob = device.Get(() => Gadget.Data.CurrentUserID);
        device.Do(() => Gadget.SignIn("anna"));
        AssertSame(other, device);
        other.Do(() => Gadget.Play(8));
        other.Do(() => Gadget.Save());
        device.Do(() => Gadget.ChangePlayerBeforeTheAnswer(bob));
        device.Do(() => Gadget.Listen());
        Assert.Equal((bob, 0), device.Get(() => (Gadget.Data.CurrentUserID, Gadget.Data.Currency)));
        device.Do(() => Gadget.SignIn("anna"));
        AssertSame(other, device);
        Assert.Equal(108, device.Get(() => Gadget.Data.Currency));
    }

    [Fact]
    public void An_account_belongs_to_the_device_that_can_prove_it()
    {
        var device = AddDevice();
        var other = AddDevice();
        var anna = device.Get(() => Gadget.Enter(static accounts => accounts.SignInAnonymously()));
        Assert.Equal(anna, device.Get(() => Gadget.Enter(static accounts => accounts.Link("anna"))));
        Assert.Equal(anna, other.Get(() => Gadget.EnterCloud("anna")));
        var bob = other.Get(() => Gadget.EnterCloud("bob"));
        Assert.NotEqual(anna, bob);
        var third = AddDevice();
        third.Do(() => Gadget.Enter(static accounts => accounts.SignInAnonymously()));
        Assert.Equal("CredentialAlreadyInUse", third.Get(() => Gadget.Enter(static accounts => accounts.Link("anna"))));

        Assert.True(device.Get(() => Gadget.IsRefused("/users/" + bob + "/timestamp")));
        var cloud = Cloud;
        device.Do(() => Gadget.Start(cloud, 99));
        Assert.Equal(anna, device.Get(() => CloudBackend.User!.Id));
    }

    /// <summary>
    /// Waits until the devices agree, and checks that nothing changes when they hear from the cloud once more. Gives up when the
    /// devices have heard nothing new several times in a row.
    /// </summary>
    private static void AssertSame(params Peer[] devices)
    {
        var profiles = Listen(devices);
        for (var quiet = 0; quiet < 20 && profiles.Distinct().Count() > 1; quiet++)
        {
            var before = profiles;
            profiles = Listen(devices);
            if (!profiles.SequenceEqual(before))
                quiet = 0;
        }
        Assert.All(profiles, profile => Assert.Equal(profiles[0], profile));
        Assert.Equal(profiles, Listen(devices));
    }

    private static string[] Listen(Peer[] devices)
    {
        foreach (var device in devices)
            device.Do(() => Gadget.Listen());
        return [.. devices.Select(static device => device.Get(() => Gadget.Describe()))];
    }

    private Peer AddDevice(string? player = null)
    {
        var cloud = Cloud;
        var clock = ++devices * 7;
        var device = Add($"device {clock}");
        device.Do(() => Gadget.Start(cloud, clock));
        device.Do(() => Gadget.EndTutorial());
        if (player is not null)
            device.Do(() => Gadget.SignIn(player));
        return device;
    }

    /// <summary>Ends the program without another save, and starts it a minute later.</summary>
    private void Restart(Peer device)
    {
        var cloud = Cloud;
        device.Do(() => Gadget.Start(cloud, 60_000_000));
        device.Do(() => Gadget.SignIn("anna"));
        device.Do(() => Gadget.Listen());
    }

    private Dictionary<string, JsonElement> ReadCloud()
    {
        using var connection = OpenCloud();
        using var command = connection.CreateCommand();
        command.CommandText = "SELECT path, json FROM nodes";
        using var rows = command.ExecuteReader();
        var read = new Dictionary<string, JsonElement>();
        while (rows.Read())
            read.Add(rows.GetString(0), JsonElement.Parse(rows.GetString(1)));
        return read;
    }

    private void RunInCloud(string statement)
    {
        using var connection = OpenCloud();
        using var command = connection.CreateCommand();
        command.CommandText = statement;
        command.ExecuteNonQuery();
    }

    private SqliteConnection OpenCloud()
    {
        var connection = new SqliteConnection($"Data Source={Cloud};Pooling=False");
        connection.Open();
        return connection;
    }

    /// <summary>Fails if a record lacks a name that earlier versions of the game wrote. New names may come.</summary>
    private static void AssertHas(string names, JsonElement record) =>
        Assert.Empty(names.Split(' ').Except(record.EnumerateObject().Select(static value => value.Name)));
}
