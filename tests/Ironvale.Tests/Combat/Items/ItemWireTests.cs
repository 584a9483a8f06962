/*
 * Pins the bytes of item and mine messages, so that a change in how they are written shows up as a
 * different hex string. The constructor starts a server and one client, alice, whose wiretap
 * records message bodies as hex. The tests act on either device, step the world so that messages
 * arrive, and read what alice's wiretap holds. Net ids follow the order of spawning: alice's rover
 * has 1 and the objects that a test places have 2, 3 and so on, which is why these numbers stand
 * in the expected bytes.
 */
using Ironvale.Combat.Damage;
using Ironvale.Combat.Items;
using Ironvale.Content.Items;
using Ironvale.Content.Mines;
using Ironvale.Engine.Multiplayer;
using Ironvale.Net;
using Ironvale.Peers;
using Ironvale.Tests.Net;

namespace Ironvale.Tests.Combat.Items;

/// <summary>The messages of items, byte for byte. Numbers of a fixed length have their low byte first.</summary>
public class ItemWireTests : PeerWorld
{
    /// <summary>
    /// Twelve bytes, as many as a vector of three floats takes. The spaces only help the reader;
    /// Bytes removes them before a comparison.
    /// </summary>
    private const string Zero = "00000000 00000000 00000000";
    private const string Unturned = "FB 000208E0";

    private readonly Peer server;
    private readonly Peer alice;

    public ItemWireTests()
    {
        server = Add("server");
        alice = Add("alice");
        server.Do(static () => Playground.Match.Serve());
        alice.Do(static () =>
        {
            // The wiretap has to be in place before alice joins, or it would miss the first
            // messages.
            Wiretap.Install();
            Playground.Match.Join();
        });
        // The tests reach alice's rover through Playground.Own, which fails as long as she owns
        // nothing.
        StepUntil(() => alice.Get(static () => NetClient.Connection!.Owned.Count == 1));
    }

    [Fact]
    public void A_request_for_equipment_has_this_form() => alice.Do(static () =>
    {
        var definition = ArtefactLibrary.Instance!.GetDataForId(Sentry.Kind) with { addCount = 2, rangeView = 18, armor = 45 };
        var message = ArtefactLibrary.PrepareInstanceOwnerItenArtefact(
            definition, Playground.Own.Require<HealthCustom>(), new(1, 2, 3), Quaternion.Identity);
        var half = "F92F10"; // an upgrade by half the usual value, as a compressed number
        // The first two bytes count what follows the four bytes at the front: 0x21 is 33. The 02
        // is addCount, and the three groups of four bytes are the floats 1, 2 and 3 of the
        // position.
        Assert.Equal(
            Bytes($"21 00 3D 00 01 0500 02 {half} 00 00 00 00 {half} 01 0000803F 00000040 00004040 {Unturned} 00"),
            Convert.ToHexString(message.Written));
    });

    [Fact]
    public void Reports_have_these_forms()
    {
        server.Do(static () =>
        {
            Playground.Place(PickupTemplates.Shield, Vector3.Zero);
            Playground.Place(Sentry.Template, new(50, 0, 0), static sentry =>
                sentry.Require<Sentry>().SetLeader(NetServer.Find(1)!.Object));
        });
        // Alice must have received the sentry, object 3, before she can look it up and remove it.
        StepFor(0.2);
        alice.Do(static () =>
        {
            // The shield, object 2, lies here, so this makes the rover, object 1, pick it up.
            Playground.Own.Position = Vector3.Zero;
            ArtefactLibrary.RemoveRemoteGameObjcet(NetClient.Find(3)!.Object);
        });
        StepFor(0.2);
        // The rover is destroyed last, because it must first pick up the shield.
        server.Do(static () => NetServer.Find(1)!.Object.Require<HealthCustom>().StartSelfDestory(0));
        StepFor(0.2);
        Assert.Equal(["020101"], Sent(KVOMsgType.MsgPeakUp));
        Assert.Equal(["03"], Sent(KVOMsgType.MsgRemoveGameObject));
        // The second byte may differ from run to run, so each value from 5 to 10 passes.
        Assert.Matches("^01(0[5-9]|0A)$", Sent(KVOMsgType.MsgCoinsOnDead).Single());
    }

    /// <summary>
    /// A spawn message has a block with the state of each component. Each case gives the number of a component and its block,
    /// without the block's length.
    /// </summary>
    [Theory]
    [InlineData("a shield to pick up", 0, "0000 00")]
    [InlineData("equipment to pick up", 0, "0000 00 05000000")]
    [InlineData("a sentry", 1, "05000000 01")]
    [InlineData("a magnetic mine", 1, $"00 00 {Zero} {Unturned} {Zero}")]
    [InlineData("a magnetic mine", 3, "00")]
    [InlineData("coins", 0, "00 07 0000803F 3000")]
    public void The_spawn_message_of_an_item_has_its_whole_state(string what, int component, string state)
    {
        // Playground.Place runs the preparation before it spawns the object, so the values set
        // here are already in the spawn message.
        server.Do(() => _ = what switch
        {
            "a shield to pick up" => Playground.Place(PickupTemplates.Shield, Vector3.Zero),
            "equipment to pick up" => Playground.Place(PickupTemplates.Artefact, Vector3.Zero, static item =>
                item.Require<PeakupArtefact>().artefactType = Sentry.Kind),
            "a sentry" => Playground.Place(Sentry.Template, Vector3.Zero, static sentry =>
            {
                sentry.Require<artefactUnit>().artefactType = Sentry.Kind;
                sentry.Require<artefactUnit>().autoBySlot = true;
            }),
            "a magnetic mine" => Playground.Place(MineTemplates.MineMagnetic, Vector3.Zero),
            _ => Playground.Place(CoinShower.Template, Vector3.Zero, static shower =>
            {
                // The 7 and the float 1, 0000803F, stand in the expected block in this order.
                shower.Require<CoinParty>().AvaliableCoins = 7;
                shower.Require<CoinParty>().floorHeight = 1;
            }),
        });
        StepFor(0.1);
        var blocks = alice.Get(static () => Blocks(Wiretap.Bodies(channel: 0, id: 3).Last()));
        Assert.StartsWith(Bytes(state), blocks[component]);
        // The block of the coins goes on after the expected bytes, so only its beginning is
        // compared.
        if (what != "coins")
            Assert.Equal(Bytes(state), blocks[component]);
    }

    [Fact]
    public void A_mine_sends_its_target_and_how_it_sticks_there()
    {
        server.Do(static () =>
        {
            NetServer.Find(1)!.Object.Position = new(4, 0, 0);
            Playground.Place(MineTemplates.MineMagnetic, Vector3.Zero);
        });
        StepFor(2);
        // The prefix 0201 picks the updates for component 1 of object 2, the mine.
        var updates = alice.Get(static () =>
            Wiretap.Bodies(channel: 0, id: 6).Where(static body => body.StartsWith("0201")).ToArray());
        Assert.Equal(Bytes("0201 00 01 01"), updates[0]);
        // Where the mine sticks is not known exactly, so the pattern fixes only the lengths: 12
        // bytes, a packed rotation that starts with FB, and 12 bytes again, as in the spawn
        // message.
        Assert.Matches("^0201001E01[0-9A-F]{24}FB[0-9A-F]{8}[0-9A-F]{24}$", updates[1]);
    }

    private static string Bytes(string spaced) => spaced.Replace(" ", "");

    /// <summary>
    /// Returns the blocks with the components' states. In the message they follow the object's id, scene path, template, pose and
    /// age.
    /// </summary>
    private static string[] Blocks(string spawned)
    {
        // The blocks start after 51 bytes, not hex digits. A change to the fields before them must
        // change this number too.
        var reader = new NetReader(Convert.FromHexString(spawned)[51..]);
        var blocks = new List<string>();
        while (reader.BytesLeft > 0)
            blocks.Add(Convert.ToHexString(reader.ReadCounted()));
        return [.. blocks];
    }

    private string[] Sent(short id) => alice.Get(() => Wiretap.Bodies(channel: 0, id));
}
