/*
 * Checks the exact bytes that components write for their synchronised fields, and what reading
 * them does to values and hooks. No network is involved: Write turns a component's state into hex
 * text, and Send passes the server truck's state straight to the client truck. Model, Turret and
 * Truck form a chain of classes that each add a part to the state, written from the base class
 * down. Shell differs by leaving out its base's fields and by packing flags into a byte.
 */
using Ironvale.Engine.Multiplayer;

namespace Ironvale.Engine.Tests.Multiplayer;

/// <summary>Tests the bytes of synchronised fields, and when a client calls the methods that react to their changes.</summary>
public class StateTests : World
{
    private readonly Truck server;
    private readonly Truck client;

    public StateTests()
    {
        server = new SceneObject("server").Add<Truck>();
        var shown = new SceneObject("client");
        shown.Add<NetObject>();
        client = shown.Add<Truck>();
    }

    [Fact]
    public void An_initial_state_holds_every_field_and_no_mask()
    {
        server.Look.Value = "ab";
        server.Leader.Value = 241;
        server.Vehicle.Value = "c";
        // Look is 02 00 61 62, a length in two bytes with the low one first and then the letters.
        // Leader is F1 01, as 241 needs two bytes when packed. Vehicle is 01 00 63, and the last
        // 01 is Truck's unnamed flag.
        Assert.Equal("02 00 61 62 F1 01 01 00 63 01", Write(server, initial: true));
    }

    [Fact]
    public void In_an_update_each_class_repeats_the_whole_mask_and_fields_that_share_a_bit_travel_together()
    {
        server.Vehicle.Value = "c";
        // Model writes just the mask 02. Turret writes 02 00, because Leader shares bit 2 with
        // Vehicle and goes along unchanged as 0. Truck writes 02 and then the text.
        Assert.Equal("02 02 00 02 01 00 63", Write(server, initial: false));
        server.Look.Value = "a";
        // Takes back bit 2 only, so the mask that remains is the 1 of Look.
        server.ClearDirty(2);
        Assert.Equal("01 01 00 61 01 01", Write(server, initial: false));
        server.ClearDirty();
        // Storing the value that the field already has doesn't make it dirty, so three empty masks
        // are left.
        server.Vehicle.Value = "c";
        Assert.Equal("00 00 00", Write(server, initial: false));
    }

    [Fact]
    public void A_class_that_starts_after_a_zero_leaves_out_the_fields_of_its_base_but_not_their_bits()
    {
        var shell = new SceneObject("shell").Add<Shell>();
        // 05 holds the flags as bits 1, 0, 1 in the order of their declaration. Then comes the
        // list: the count 01 00 and the item F1 01.
        Assert.Equal("05 01 00 F1 01", Write(shell, initial: true));
        shell.Look.Value = "unsent";
        Assert.Equal("00 01", Write(shell, initial: false));
        shell.HasTrail.Value = false;
        // The mask 81 joins bit 0x80 with the bit 1 of Look, which is still dirty but has no bytes
        // here. The flags' byte is 01, as IsLaunched alone is still true.
        Assert.Equal("00 81 01", Write(shell, initial: false));
    }

    [Fact]
    public void Of_the_flags_in_a_byte_only_those_that_changed_are_stored()
    {
        var shell = new SceneObject("shell").Add<Shell>();
        // After the zero, the mask names just HasTrail. The flags' byte is 0 for all of them, but
        // IsLaunched keeps its true because its bit 2 isn't in the mask.
        shell.ReadState(new NetReader([0, 0x80, 0]), initial: false);
        Assert.Equal((true, false), (shell.IsLaunched.Value, shell.HasTrail.Value));
    }

    [Fact]
    public void A_list_that_arrives_replaces_the_old_one()
    {
        var shell = new SceneObject("shell").Add<Shell>();
        shell.Object.Add<NetObject>();
        for (var i = 0; i < 2; i++)
            shell.ReadState(new NetReader([0, 8, 2, 0, 7, 9]), initial: false);
        Assert.Equal([7u, 9u], shell.Crew.Items);
    }

    [Fact]
    public void Hooks_see_the_old_value_in_updates_and_do_not_run_for_the_initial_state()
    {
        server.Vehicle.Value = "tank";
        Send(initial: true);
        Assert.Equal("tank", client.Vehicle);
        Assert.Empty(client.Calls);

        server.Vehicle.Value = "jeep";
        Send(initial: false);
        Assert.Equal(["tank to jeep"], client.Calls);
        Assert.Equal("jeep", client.Vehicle);
    }

    [Fact]
    public void A_hook_may_store_another_value_than_it_got()
    {
        client.Replacement = "truck";
        client.Vehicle.Change("jeep");
        // The hook's own value wins over the one that arrived, and storing it doesn't call the
        // hook a second time.
        Assert.Equal("truck", client.Vehicle);
        Assert.Single(client.Calls);
    }

    [Fact]
    public void An_update_that_ends_too_early_changes_nothing()
    {
        // Leader's 7 is complete, but Vehicle's text claims 9 letters and has one. Leader must
        // stay 0, so values may be stored only when the whole update has been read.
        Assert.Throws<MalformedMessageException>(() => client.ReadState(new NetReader([2, 2, 7, 2, 9, 0, 0x61]), initial: false));
        Assert.Equal(0u, client.Leader);
    }

    private void Send(bool initial)
    {
        var writer = new NetWriter();
        server.WriteState(writer, initial);
        // Both sides need the same value of initial, since an initial state has no masks.
        client.ReadState(new NetReader(writer.ToArray()), initial);
    }

    private static string Write(NetComponent component, bool initial)
    {
        var writer = new NetWriter();
        component.WriteState(writer, initial);
        return BitConverter.ToString(writer.ToArray()).Replace('-', ' ');
    }

    private class Model : NetComponent
    {
        public readonly Synced<string> Look;

        public Model() => Look = NewState().Field(1, Wire.Text(100), initial: "");
    }

    private class Turret : Model
    {
        public readonly Synced<uint> Leader;

        public Turret() => Leader = NewState().Field(2, Wire.Packed);
    }

    private sealed class Truck : Turret
    {
        public readonly Synced<string> Vehicle;
        public readonly List<string> Calls = [];
        public string? Replacement;

        public Truck()
        {
            var state = NewState();
            // Uses bit 2 like Turret's Leader on purpose of the tests: a change of either field
            // sends both.
            Vehicle = state.Field(2, Wire.Text(100), ChangeVehicle, initial: "");
            state.Field(4, Wire.Bool, initial: true);
        }

        private void ChangeVehicle(string to)
        {
            // Vehicle still holds the old value while the hook runs.
            Calls.Add($"{Vehicle} to {to}");
            if (Replacement is not null)
                Vehicle.Value = Replacement;
        }
    }

    private sealed class Shell : Model
    {
        public readonly Synced<bool> IsLaunched;
        public readonly Synced<bool> HasTrail;
        public readonly SyncedList<uint> Crew;

        public Shell()
        {
            var state = NewStateAfterZero();
            var flags = state.Flags();
            IsLaunched = flags.Flag(2, initial: true);
            flags.Flag(4);
            HasTrail = flags.Flag(0x80, initial: true);
            Crew = state.List(8, Wire.Packed);
            // Adding to the items here doesn't mark the list as dirty: the first update in the
            // tests has no bit 8 in its mask.
            Crew.Items.Add(241);
        }
    }
}
