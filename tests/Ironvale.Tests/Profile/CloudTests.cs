/*
 * Runs several simulated devices against a master server and checks that their profiles agree,
 * with nothing lost or paid twice. AddPlayer starts a device, ends its tutorial and signs it in;
 * after that, actions run inside the device through Do and Get, which call Gadget. Time passes
 * only when a test steps, settles or waits, so tests can place a save, a restart or a change of
 * account between two frames. AssertSame closes most scenarios: it saves, then waits until the
 * descriptions of the devices match.
 */
using System.Text.Json;
using Ironvale.Peers;
using Ironvale.Profile;
using Ironvale.Profile.Catalogue;
using Ironvale.Profile.Saving;
using Ironvale.Tests.Players;
using Microsoft.Data.Sqlite;

namespace Ironvale.Tests.Profile;

/// <summary>Several devices of a player, who has an account on a master server.</summary>
public sealed class CloudTests : MasterWorld
{
    // The clock of each device, in microseconds after noon.
    private readonly Dictionary<Peer, int> clocks = [];

    /// <summary>
    /// Each seed gives another mixture of play, saves and pauses, and repeats the same choices when
    /// a failure has to be studied.
    /// </summary>
    [Theory]
    [InlineData(1)]
    [InlineData(2)]
    [InlineData(3)]
    [InlineData(4)]
    public void Two_devices_of_a_player_end_with_the_same_profile_whatever_the_order_of_their_saves(int seed)
    {
        var random = new Random(seed);
        Peer[] both = [AddPlayer("anna"), AddPlayer("anna")];
        for (var i = 0; i < 60; i++)
        {
            var device = both[random.Next(2)];
            var number = random.Next(1000);
            // One number decides two things: below 4 the device saves, and at 9 the pause may last
            // up to 59 frames instead of 3. Messages of both devices therefore mostly overlap, but
            // now and then have time to arrive.
            var chance = random.Next(10);
            device.Do(() => Gadget.Play(number));
            if (chance < 4)
                device.Do(static () => Gadget.Data.SaveDataAsync());
            for (var frames = random.Next(chance == 9 ? 60 : 4); frames > 0; frames--)
                Step();
        }
        AssertSame(both);
    }

    [Fact]
    public void The_master_keeps_everything_that_a_player_has()
    {
        // Nearly every property gets a value that differs from its default, and the numbers differ
        // from one another, so a property that is lost or swapped on the way shows in the
        // comparison.
        var cloud = new FireBaseDataStoreItem
        {
            Level = 2, playerName = "Ann", Score = 30, selectedTank = "lynx", currency = 4, SteelBox = 5, WoodBox = 6,
            IronBox = 7,
            reward = 8, scoreKilled = 9, unlockedTanks2 = [new UnlockTank { tankID = "lynx" }], unlockedMultiplayerMaps = ["Bay"],
            slots = [new SlotItem()], buffers = [new SlotItem()], nonConsumableItem = [new NonConsumableItem()],
            consumableItem = [new ConsumableItem()], decalItem = [new DecalItem()], skinItem = [new SkinItem()],
        };
        var player = new DataStoreItem();
        // Goes the whole way: packed, unpacked, copied into the profile that the game uses, and
        // turned back into the cloud's form. Both ends are compared as text.
        ProfileFormat.Unpack<FireBaseDataStoreItem>(ProfileFormat.Pack(cloud)).CopyTo(player);
        Assert.Equal(ProfileFormat.Write(cloud), ProfileFormat.Write(FireBaseDataStoreItem.Of(player)));

        // Profiles that were saved years ago have these names.
        var names = JsonElement.Parse(ProfileFormat.Write(cloud)).EnumerateObject().Select(static value => value.Name);
        // Except reports only old names that are gone. New properties may be added freely, but
        // renaming one of these would leave old profiles unread.
        Assert.Empty(
            ("UserID Level playerName Score selectedTank currency unlockedTanks2 unlockedMultiplayerMaps gameAchievement slots buffers "
            + "nonConsumableItem consumableItem decalItem skinItem levels SteelBox WoodBox IronBox reward scoreKilled")
            .Split(' ').Except(names));
    }

    [Fact]
    public void Each_entry_of_a_ledger_comes_back_from_the_master_as_it_was()
    {
        // An ordinary entry, with a lower-case GUID and a date in the usual form. The others vary
        // it.
        var usual = new Transactions
        {
            transactionID = "0f8fad5b-d9cb-469f-a165-70867728950e", coins = -7, score = uint.MaxValue, source = "Round_M",
            dateTime = "2030-01-31 23:59:07Z",
        };
        // These are the cases that a compact format could spoil: a GUID with a suffix or in
        // capitals, a date that is no date, an entry with defaults only, and one with extreme and
        // negative numbers.
        List<Transactions> ledger =
        [
            usual, usual with { transactionID = usual.transactionID + "_Booster" },
            usual with { transactionID = usual.transactionID.ToUpperInvariant(), dateTime = "yesterday" }, new(),
            usual with
            {
                transactionID = "DailyReward_3", coins = int.MinValue, woodBox = -1, ironBox = 2, steelBox = 3, booster = "x",
                boosterCount = -4,
            },
        ];
        Assert.Equal(ledger, LedgerFormat.Read(LedgerFormat.Write(ledger)));
        // The GUID alone has 36 characters as text, so the limit of 40 for a whole entry holds
        // only while the usual forms are stored compactly.
        Assert.InRange(LedgerFormat.Write([usual]).Length, 1, 40);
        // Guards the test itself: the last entry must differ from a new one in each property but
        // isNew. A property added later fails here until the entry above gives it a value, and
        // then the comparison shows whether the format keeps it.
        var all = typeof(Transactions).GetProperties().Where(static value => value.Name != nameof(Transactions.isNew));
        Assert.All(all, value => Assert.True(
            !Equals(value.GetValue(ledger[^1]), value.GetValue(new Transactions())),
            $"{value.Name} needs a place in {nameof(LedgerFormat)}, and a value in this test."));
    }

    [Fact]
    public void A_save_that_the_master_has_refused_is_sent_again()
    {
        var device = AddPlayer("anna");
        var other = AddPlayer("anna");
        AssertSame(device, other);
        // Raises the stored size of the account so far that the master refuses the next save. The
        // devices have agreed before, so only the following 108 coins are at stake.
        RunInMaster("UPDATE accounts SET size = size + 10000000");
        device.Do(static () => Gadget.Play(8));
        device.Do(static () => Gadget.Data.SaveDataAsync());
        // The size may only be put back after the refusal has arrived; otherwise the save could
        // still be accepted and nothing would be tested.
        WaitUntil(() => device.Complaints.Any(static text => text.Contains("TooMany")));
        RunInMaster("UPDATE accounts SET size = size - 10000000");
        StepFor(61);
        AssertSame(device, other);
        Assert.Equal(108, other.Get(static () => Gadget.Data.Currency));
    }

    [Fact]
    public void A_program_that_ends_before_the_master_answers_loses_nothing_and_counts_nothing_twice()
    {
        var device = AddPlayer("anna");
        var other = AddPlayer("anna");
        AssertSame(device, other);
        // Each round ends the program one frame later after the save, from 0 to 11 frames, so the
        // end falls before, during or after the exchange with the master.
        for (var frames = 0; frames < 12; frames++)
        {
            other.Do(static () => Gadget.Play(0));
            other.Do(static () => Gadget.Data.SaveDataAsync());
            device.Do(static () => Gadget.Play(0));
            device.Do(static () => Gadget.Data.SaveDataAsync());
            for (var frame = 0; frame < frames; frame++)
                Step();
            Restart(device);
        }
        AssertSame(device, other);
        // Both devices earn 100 coins in each of 12 rounds: 2 * 12 * 100 = 2400. Less means that a
        // payment was lost, more that one was counted twice.
        Assert.Equal(2400, device.Get(static () => Gadget.Data.Currency));
    }

    [Fact]
    public void A_full_disk_doesn_t_keep_a_profile_from_the_master()
    {
        var device = AddPlayer("anna");
        var other = AddPlayer("anna");
        // A folder in place of the temporary file makes the local save fail, as a full disk would.
        device.Do(static () => Directory.CreateDirectory(JsonSaver.GetTempSaveFilename()));
        device.Do(static () => Gadget.Play(8));
        AssertSame(device, other);
        Assert.Equal(108, other.Get(static () => Gadget.Data.Currency));
    }

    [Fact]
    public void A_box_is_opened_on_one_device_only()
    {
        var device = AddPlayer("anna");
        var other = AddPlayer("anna");
        AssertSame(device, other);
        // Nobody has a box yet, so both attempts must be turned down.
        Assert.Equal([false, false], Open(device, other));
        device.Do(static () => Gadget.Play(2));
        AssertSame(device, other);
        // Both know of the single box and ask at the same time. Which of them wins is open, so the
        // answers are sorted, with false before true.
        Assert.Equal([false, true], Open(device, other).Order());
        AssertSame(device, other);
        Assert.Equal(0, device.Get(static () => Gadget.Data.GetCountBox(MaterialEnum.all)));
        // Boxes that the master hasn't received yet can be opened too.
        device.Do(static () => Gadget.Play(2));
        // Together with the line before, this makes two boxes, neither of them saved. One is
        // opened, so one must be left on both devices.
        device.Do(static () => Gadget.Play(2));
        Assert.Equal([true], Open(device));
        AssertSame(device, other);
        Assert.Equal(1, other.Get(static () => Gadget.Data.GetCountBox(MaterialEnum.all)));
    }

    [Fact]
    public void A_rank_that_is_reached_on_two_devices_is_paid_once()
    {
        var device = AddPlayer("anna");
        var other = AddPlayer("anna");
        device.Do(static () => Gadget.Rise());
        other.Do(static () => Gadget.Rise());
        // Read before the devices exchange anything, so this is the amount with exactly one
        // payment for the rank. It must not grow when the other device's rise is merged.
        var coins = device.Get(static () => Gadget.Data.Currency);
        AssertSame(device, other);
        Assert.Equal((2, coins), device.Get(static () => (Gadget.Data.Level, Gadget.Data.Currency)));
    }

    [Fact]
    public void A_vehicle_that_is_bought_on_two_devices_is_paid_once_and_boosters_each_time()
    {
        var device = AddPlayer("anna");
        var other = AddPlayer("anna");
        device.Do(static () => Gadget.Play(0));
        AssertSame(device, other);
        // The price may have changed in between. Then both devices end with the same one of the two payments.
        device.Do(static () => Gadget.Buy(60));
        // Both purchases have the same payment ID, which is made from the vehicle alone, so only
        // one of 60 and 50 may remain. The two boosters cost 5 each and both count, which leaves
        // 30 or 40 coins.
        other.Do(static () => Gadget.Buy(50));
        AssertSame(device, other);
        Assert.Contains(device.Get(static () => Gadget.Data.Currency), (int[])[100 - 60 - 5 - 5, 100 - 50 - 5 - 5]);
    }

    [Fact]
    public void The_profile_of_one_player_is_never_saved_in_the_account_of_another()
    {
        var bobs = AddPlayer("bob");
        bobs.Do(static () => Gadget.Play(8));
        var device = AddPlayer("anna");
        device.Do(static () => Gadget.Play(0));
        AssertSame(bobs);
        for (var frames = 0; frames < 4; frames++)
        {
            device.Do(static () => Gadget.Data.SaveDataAsync());
            for (var frame = 0; frame < frames; frame++)
                Step();
            // Changes the account 0 to 3 frames after a save, while that save may still be under
            // way. The order is bob, anna, bob, anna, so the device ends with Anna's 100 coins,
            // and Bob's own device must still show 108.
            SignIn(device, frames % 2 == 0 ? "bob" : "anna");
        }
        AssertSame(device);
        Assert.Equal(100, device.Get(static () => Gadget.Data.Currency));
        AssertSame(bobs);
        Assert.Equal(108, bobs.Get(static () => Gadget.Data.Currency));
    }

    /// <summary>Saves on all devices, and waits until they agree.</summary>
    private void AssertSame(params Peer[] devices)
    {
        foreach (var device in devices)
            device.Do(static () => Gadget.Data.SaveDataAsync());
        string[] profiles;
        var limit = DateTime.UtcNow.AddSeconds(30);
        // Settles at least once, and again while the descriptions differ, because one device may
        // only learn of another's save in a later round. The limit is 30 seconds of real time,
        // after which the assertion shows the difference. With a single device this just saves and
        // settles.
        do
        {
            Settle(devices);
            profiles = [.. devices.Select(static device => device.Get(static () => Gadget.Describe()))];
        }
        while (profiles.Distinct().Count() > 1 && DateTime.UtcNow < limit);
        Assert.All(profiles, profile => Assert.Equal(profiles[0], profile));
    }

    /// <summary>Opens a box on several devices at the same time. Returns on which of them the player gets what is in it.</summary>
    private bool[] Open(params Peer[] devices)
    {
        // All devices ask before any answer is awaited, so that their requests compete.
        foreach (var device in devices)
            device.Do(static () => Gadget.OpenBox());
        WaitUntil(() => devices.All(static device => device.Get(static () => Gadget.HasOpened is not null)));
        return [.. devices.Select(static device => device.Get(static () => Gadget.HasOpened!.Value))];
    }

    private Peer AddPlayer(string player)
    {
        var device = AddDevice($"device {clocks.Count}");
        // The clocks are 7, 14, 21 and so on, in microseconds, so no two devices start with the
        // same time. Start also uses the value as its seed.
        clocks[device] = (clocks.Count + 1) * 7;
        var clock = clocks[device];
        device.Do(() => Gadget.Start(clock));
        // Has to come before signing in, since a profile in the tutorial isn't saved in the cloud.
        device.Do(static () => Gadget.EndTutorial());
        SignIn(device, player);
        return device;
    }

    private void SignIn(Peer device, string player)
    {
        // The counter is read first, so that a sign-in from before isn't taken for the new one
        // when a device changes its player.
        var before = device.Get(static () => Gadget.SignIns);
        device.Do(() => Gadget.SignIn(player));
        WaitUntil(() => device.Get(static () => Gadget.SignIns) > before);
    }

    /// <summary>Ends the program without another save, and starts it a minute later.</summary>
    private void Restart(Peer device)
    {
        // Adds 60,000,000 microseconds, which is one minute, and remembers the sum, so a device
        // that restarts repeatedly never goes back in time. Unlike SignIn, this doesn't wait for
        // the player to be recognised.
        var clock = clocks[device] += 60_000_000;
        device.Do(() => Gadget.Start(clock));
        device.Do(static () => Gadget.Recognise());
    }

    private void RunInMaster(string statement)
    {
        // Opens the master's database directly, beside the running server. Without pooling, the
        // connection really closes at the end and doesn't hold on to the file.
        using var connection = new SqliteConnection($"Data Source={Accounts};Pooling=False");
        connection.Open();
        using var command = connection.CreateCommand();
        command.CommandText = statement;
        command.ExecuteNonQuery();
    }
}
