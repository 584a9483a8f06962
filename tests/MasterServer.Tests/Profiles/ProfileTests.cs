/*
 * Tests observable profiles on their own: their byte form, their batches of updates and their
 * events. The expected bytes show the format, which is a count and then, for each property, a
 * two-byte code, a four-byte length and the value. Hex allows spaces between these parts.
 */
using Ironvale.MasterServer.Modules.Profiles;

namespace Ironvale.MasterServer.Tests.Profiles;

public class ProfileTests
{
    private readonly List<string> calls = [];

    [Fact]
    public void A_profile_fills_the_properties_it_has_and_skips_the_others()
    {
        Assert.Equal(Hex("00000000"), new ObservableProfile().ToBytes());
        // 0309 is the code 777, and the four zero bytes after the length are the value of an empty
        // dictionary.
        Assert.Equal(Hex("00000001 0309 00000004 00000000"), new ObservableProfile { new ObservableDictionary(777) }.ToBytes());

        var profile = new ObservableProfile { new ObservableInt(1, 1), new ObservableString(2, "a") };
        // The unknown code 3 comes first, so the reader must step over its value to reach code 1.
        // Code 2 is missing here and keeps "a".
        var other = new ObservableProfile { new ObservableString(3, "x"), new ObservableInt(1, 5) };
        profile.FromBytes(other.ToBytes());
        Assert.Equal((5, "a"), (profile.GetProperty<ObservableInt>(1)!.Value, profile.GetProperty<ObservableString>(2)!.Value));
        Assert.Null(profile.GetProperty<ObservableString>(1));
        Assert.Throws<ArgumentException>(() => profile.Add(new ObservableInt(1)));
    }

    [Fact]
    public void A_batch_holds_each_changed_property_once()
    {
        var profile = new ObservableProfile { new ObservableInt(1), new ObservableInt(2) };
        profile.GetProperty<ObservableInt>(2)!.Set(7);
        profile.GetProperty<ObservableInt>(2)!.Set(8);
        // Property 2 appears once with its last value, 8, and the untouched property 1 not at all.
        Assert.Equal(Hex("00000001 0002 00000004 00000008"), profile.GetUpdates());
        profile.ClearUpdates();
        Assert.Equal(Hex("00000000"), profile.GetUpdates());
        // Clearing the updates leaves the property marked as unsaved.
        Assert.Single(profile.UnsavedProperties);
    }

    [Fact]
    public void The_first_entry_of_a_code_counts_and_a_broken_batch_changes_nothing()
    {
        var profile = new ObservableProfile { new ObservableInt(1) };
        profile.ApplyUpdates(Hex("00000002 0001 00000004 00000005 0001 00000004 00000006"));
        Assert.Equal(5, profile.GetProperty<ObservableInt>(1)!.Value);
        // The second entry breaks off after its code. The 7 before it must not be applied either.
        Assert.Throws<EndOfStreamException>(() => profile.ApplyUpdates(Hex("00000002 0001 00000004 00000007 0001")));
        Assert.Equal(5, profile.GetProperty<ObservableInt>(1)!.Value);
    }

    [Fact]
    public void Listeners_hear_of_a_change_in_order_until_the_profile_is_disposed()
    {
        var profile = new ObservableServerProfile("Bob") { new ObservableInt(1) };
        profile.ModifiedInServer += _ => calls.Add("server");
        profile.PropertyUpdated += (code, _) => calls.Add($"property {code}");
        profile.Modified += _ => calls.Add("modified");
        profile.Disposed += _ => calls.Add("disposed");
        profile.GetProperty<ObservableInt>(1)!.Set(1);
        profile.Dispose();
        profile.Dispose();
        profile.GetProperty<ObservableInt>(1)!.Set(1);
        // Setting the same value again still raises events. After the disposal "server" is
        // missing, and the second Dispose adds nothing.
        Assert.Equal(["modified", "property 1", "server", "disposed", "modified", "property 1"], calls);
    }

    private static byte[] Hex(string hex) => Convert.FromHexString(hex.Replace(" ", ""));
}
