/*
 * Checks the small helpers for lists, enums, scene objects, colliders and texture rectangles on
 * values that can be followed by hand. Several tests pin down edge cases that callers can run
 * into, such as ties, equal but distinct objects and layers above 31. The tests are independent of
 * each other, and Box builds the colliders for those that need them.
 */
using Ironvale.Engine.Graphics;
using Ironvale.Engine.Physics;

namespace Ironvale.Tests.Foundation;

public class CollectionTests : GameTest
{
    [Fact]
    public void Random_choices_follow_their_weights()
    {
        int[] weights = [1, 0, 3];
        var drawn = new int[3];
        for (var i = 0; i < 4000; i++)
            drawn[weights.WeightedSelectionIndex(4, w => w)]++;
        // The first item has one of four shares, so about 1000 of 4000 draws fall on it, with a
        // standard deviation of about 27. The bounds lie more than five deviations away.
        Assert.InRange(drawn[0], 850, 1150);
        Assert.Equal(0, drawn[1]);

        // The caller passes the sum of the weights. It must be above zero and must not exceed what
        // the weights really add up to, as the last case shows with 5 against 0.
        Assert.Throws<ArgumentException>("weightSum", () => weights.WeightedSelectionIndex(0, w => w));
        Assert.Throws<InvalidOperationException>(() => Array.Empty<int>().WeightedSelectionIndex(1, w => w));
        Assert.Throws<ArgumentException>("weightSum", () => new[] { 0 }.WeightedSelectionIndex(5, w => w));
    }

    [Fact]
    public void A_shuffle_loses_no_item_and_leaves_its_list_alone()
    {
        int[] list = [.. Enumerable.Range(0, 50)];
        var shuffled = list.Shuffle();
        Assert.NotEqual(list, shuffled);
        Assert.Equal(list, shuffled.Order());
    }

    [Theory]
    [InlineData(5)]
    [InlineData(5000)]
    public void Items_are_sorted_by_their_keys(int count)
    {
        // Sorted keys of which each occurs twice are the worst case of a simple quicksort.
        var keys = Enumerable.Range(0, count).Select(i => i / 2 * 2).ToList();
        // An item carries its key and its old place, so the checks can tell whether items moved
        // together with their keys.
        var items = keys.Select((key, i) => $"{key}:{i}").ToList();
        items.SortBy(keys);
        Assert.Equal(keys.Order(), keys);
        Assert.All(items.Zip(keys), pair => Assert.StartsWith($"{pair.Second}:", pair.First));
        // The order of equal keys is checked for the short list alone; the long one promises
        // nothing about ties.
        if (count == 5)
            Assert.Equal(["0:0", "0:1", "2:2", "2:3", "4:4"], items);
    }

    [Fact]
    public void Part_of_a_list_can_be_sorted()
    {
        List<int> keys = [9, 8, 7, 6, 5, 4];
        List<char> items = [.. "abcdef"];
        // Start 2 and count 3 cover the keys 7, 6, 5 and the items c, d, e, which are both
        // reversed. Below, 4 + 3 passes the end of six items, and a key list of another length is
        // refused.
        items.SortBy(keys, 2, 3);
        Assert.Equal([9, 8, 5, 6, 7, 4], keys);
        Assert.Equal("abedcf", string.Concat(items));
        Assert.Throws<ArgumentException>(() => items.SortBy(keys, 4, 3));
        Assert.Throws<ArgumentException>(() => items.SortBy([1]));
    }

    [Fact]
    public void Fast_removal_may_change_the_order_and_identity_is_not_equality()
    {
        // Both strings made with new hold the same text but are two objects, so a search by
        // equality would stop at index 0 instead of 2.
        var a = new string("x");
        var b = "y";
        var twin = new string("x".AsSpan());
        List<string> list = [a, b, twin];
        Assert.Equal(2, list.IndexOfReference(twin));
        Assert.True(list.FastRemoveAt(0));
        // The last item fills the gap instead of the others moving up, which is why twin now
        // stands before b.
        Assert.Equal([twin, b], list);
        Assert.False(list.RemoveReference(a));
        Assert.True(list.FastRemove("y"));
        Assert.Equal([twin], list);

        int[] array = [1, 2, 3];
        ArrayExtensions.RemoveAt(ref array, 1);
        Assert.Equal([1, 3], array);
    }

    [Fact]
    public void Flags_match_a_value_that_shares_a_bit()
    {
        // All is 7 and shares a bit with Gun | Laser, which is 5, so it is listed too. None has no
        // bit and is not.
        Assert.Equal([Arms.Gun, Arms.Laser, Arms.All], (Arms.Gun | Arms.Laser).GetFlagsAsArray());
        Assert.True(EnumExtensions.HasFlag(Arms.All, Arms.Mine));
        // One common bit would be enough, even for a combined flag, but 1 and 6 have none.
        Assert.False(EnumExtensions.HasFlag(Arms.Gun, Arms.Mine | Arms.Laser));
        Assert.Contains("'Flags'", Assert.Throws<ArgumentException>(EnumExtensions.CheckEnumWithFlags<DayOfWeek>).Message);
        Assert.Contains("not an enum", Assert.Throws<ArgumentException>(EnumExtensions.CheckEnumWithFlags<int>).Message);
    }

    [Fact]
    public void A_linked_list_starts_over_after_its_last_node_and_keys_can_be_renamed()
    {
        var ring = new LinkedList<int>([1, 2]);
        Assert.Equal(1, ring.Last!.NextOrFirst().Value);
        Assert.Equal(2, ring.First!.PreviousOrLast().Value);

        var users = new Dictionary<string, int> { ["guest"] = 7, ["anna"] = 1 };
        // The new name was taken already. Its old value 1 is overwritten by 7, and the old key is
        // gone, so a second renaming throws.
        users.RenameKey("guest", "anna");
        Assert.Equal(7, Assert.Single(users, user => user.Key == "anna").Value);
        Assert.Throws<KeyNotFoundException>(() => users.RenameKey("guest", "anna"));
    }

    [Fact]
    public void Objects_tell_their_path_the_components_below_them_and_their_layer()
    {
        var tank = new SceneObject("Tank");
        var gun = new SceneObject("Gun", new SceneObject("Turret", tank)) { Layer = GameLayers.Vehicles };
        tank.Add<AutoActiveSelf>();
        var below = gun.Add<AutoActiveSelf>();
        Assert.Equal("Gun.Turret.Tank", below.GetHierarchyStringBottomUp());
        Assert.Equal("Tank.Turret.Gun", below.GetHierarchyStringTopDown());
        Assert.Equal([below], tank.GetComponentsInChildrenNoRoot<AutoActiveSelf>());
        // Layer names are found regardless of case.
        Assert.True(Layers.Mask("vehicles", "Mine").IsInLayerMask(gun));
        // The number before the dot is the mask. A shift of an int uses the low five bits of its
        // count, so layer 33 counts as layer 1, whose mask is 2.
        Assert.True(2.IsInLayerMask(33));
        Assert.False(Layers.Mask("Players").IsInLayerMask(gun));
    }

    [Fact]
    public void The_nearest_solid_collider_counts()
    {
        var near = Box(2, trigger: true);
        Assert.False(new[] { near }.ClosestPoint(Vector3.Zero, out var closest));
        Assert.Equal(Vector3.Zero, closest);
        Assert.True(new[] { Box(9), near, Box(5) }.ClosestPoint(Vector3.Zero, out closest));
        // The box at 5 is one unit wide, so its near face lies at 4.5. The trigger at 2 is closer
        // but does not count.
        Assert.Equal(new Vector3(4.5f, 0, 0), closest);
    }

    [Fact]
    public void A_safe_zone_sees_objects_shortly_before_they_come_into_view()
    {
        var camera = new SceneObject("camera") { Position = new Vector3(0, 0, -10) }.Add(new Camera { HalfHeight = 2 });
        var outside = Box(0);
        // The view reaches up to 2, and the box spans 2.5 to 3.5.
        outside.Object.Position = new Vector3(0, 3, 0);
        Assert.False(outside.IsVisibleFrom(camera));
        Assert.True(outside.IsVisibleFrom(camera, safeZone: 2.5f));
    }

    [Theory]
    [InlineData(2, 0.25f, 0.5f)]
    [InlineData(1, 0, 1)]
    public void A_texture_is_zoomed_into_its_middle(float zoom, float corner, float size) =>
        Assert.Equal(new Rect(corner, corner, size, size), Rect.One.ScaleMapUV(zoom));

    private static BoxCollider Box(float x, bool trigger = false) =>
        new SceneObject("box") { Position = new Vector3(x, 0, 0) }.Add(new BoxCollider
        {
            Size = Vector3.One,
            IsTrigger = trigger,
        });

    [Flags]
    private enum Arms { None = 0, Gun = 1, Mine = 2, Laser = 4, All = 7 }
}
