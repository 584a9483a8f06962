/*
 * Checks how the observable profile properties report changes, encode to bytes, exchange update
 * records and convert to JSON text. The tests create the properties directly, without a server.
 * Counting goes through two helpers that share one field: Watch adds a handler to OnDirty that
 * raises the counter, and AssertChanges sets it to zero, runs one action and compares. A property
 * that has not passed through Watch is not counted.
 */
using Ironvale.MasterServer.Modules.Profiles;

namespace Ironvale.MasterServer.Tests.Profiles;

public class PropertyTests
{
    private int changes;

    [Fact]
    public void Each_operation_reports_a_change_as_often_as_specified()
    {
        var number = Watch(new ObservableInt(1, 4));
        AssertChanges(0, () => Assert.False(number.TryTake(5)));
        AssertChanges(1, () => Assert.True(number.TryTake(4)));
        AssertChanges(1, () => number.Set(0));
        // Loading with FromBytes is silent, while ApplyUpdates with the same big-endian bytes
        // reports once, even though the value is already 9.
        AssertChanges(0, () => number.FromBytes([0, 0, 0, 9]));
        AssertChanges(1, () => number.ApplyUpdates([0, 0, 0, 9]));
        var fraction = Watch(new ObservableFloat(1));
        AssertChanges(0, () => Assert.False(fraction.TryTake(1)));
        AssertChanges(1, () => fraction.FromBytes(Hex("40400000")));
        // 40400000 is 3 as a big-endian float. Here one update counts twice and FromBytes once,
        // unlike the integer above.
        AssertChanges(2, () => fraction.ApplyUpdates(Hex("40400000")));
        AssertChanges(0, () => fraction.DeserializeFromString("2"));
        var text = Watch(new ObservableString(1));
        AssertChanges(1, () => text.FromBytes([65]));
        AssertChanges(1, () => text.ApplyUpdates([65]));
        var table = Watch(new ObservableDictionary(1));
        AssertChanges(1, () => table.SetValue("a", "b"));
        AssertChanges(1, () => table.SetValue("a", "b"));
        AssertChanges(1, () => table.Remove("none"));
        AssertChanges(0, () => table.FromBytes(new Dictionary<string, string> { ["c"] = "d" }.ToBytes()));
        AssertChanges(1, () => table.ApplyUpdates([0, 0, 0, 0]));
        AssertChanges(0, () => table.DeserializeFromString("{\"e\":\"f\"}"));
        // Loading merges: "a" survives both FromBytes with "c" and the text with "e", and removing
        // the unknown key "none" leaves the table as it is.
        Assert.Equal(["a", "c", "e"], table.Pairs.Select(pair => pair.Key));
    }

    [Fact]
    public void Properties_have_their_byte_forms()
    {
        Assert.Equal(Hex("FFFFFFFF"), new ObservableInt(1, -1).ToBytes());
        Assert.Equal(Hex("40400000"), new ObservableFloat(1, 3).ToBytes());
        Assert.Equal(Hex("C3A9"), new ObservableString(1, "é").ToBytes());
        // A table is a four-byte count, then its entries. A string has a two-byte length in front,
        // so "a" becomes 0001 61.
        Assert.Equal(Hex("00000001 0001 61 0001 62"), new ObservableDictionary(1, new() { ["a"] = "b" }).ToBytes());
        Assert.Equal(Hex("00000001 FFFFFFFF 00000002"), new ObservableDictionaryInt(1, new() { [-1] = 2 }).ToBytes());
        Assert.Equal(Hex("00000001 0001 61 00000002"), new ObservableDictStringInt(1, new() { ["a"] = 2 }).ToBytes());
        Assert.Equal(Hex("00000001 0001 61 3F800000"), new ObservableDictStringFloat(1, new() { ["a"] = 1 }).ToBytes());
    }

    [Fact]
    public void A_table_tells_its_own_changes_in_order_and_not_those_it_received()
    {
        var table = new ObservableDictionary(1);
        table.SetValue("k", "v");
        table.SetValue("k", null);
        // Two records: 00 sets a key and carries key and value, 01 removes one and carries the key
        // alone. Setting null is sent as a removal.
        Assert.Equal(Hex("00000002 00 0001 6B 0001 76 01 0001 6B"), table.GetUpdates());
        Assert.Empty(table.Pairs);

        var copy = new ObservableDictionary(1, new() { ["x"] = "y" });
        copy.ApplyUpdates(Hex("00000002 00 0001 6B 0001 76 01 0001 78"));
        Assert.Equal("{\"k\":\"v\"}", copy.SerializeToString());
        // Received changes must not be queued again, so only the zero count remains.
        Assert.Equal(Hex("00000000"), copy.GetUpdates());
    }

    [Fact]
    public void Tables_have_a_text_form_and_ignore_text_that_is_no_table()
    {
        var numbers = new ObservableDictionaryInt(1, new() { [3] = 4 });
        Assert.Equal("{\"3\":4}", numbers.SerializeToString());
        numbers.DeserializeFromString("{\"-5\":6}");
        // A JSON array and plain text leave the entries untouched and throw nothing.
        numbers.DeserializeFromString("[1]");
        numbers.DeserializeFromString("plain text");
        Assert.Equal("{\"3\":4,\"-5\":6}", numbers.SerializeToString());
        Assert.Equal("{\"a\":0.5}", new ObservableDictStringFloat(1, new() { ["a"] = 0.5f }).SerializeToString());
    }

    private static byte[] Hex(string hex) => Convert.FromHexString(hex.Replace(" ", ""));

    private T Watch<T>(T property) where T : IObservableProperty
    {
        property.OnDirty += _ => changes++;
        return property;
    }

    private void AssertChanges(int expected, Action action)
    {
        changes = 0;
        action();
        Assert.Equal(expected, changes);
    }
}
