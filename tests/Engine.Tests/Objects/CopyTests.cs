/*
 * Copies a small tank and checks what the copy shares with its original and what it gets for
 * itself. Part holds references and listeners of several kinds, and the numbers in Clicks tell
 * which listeners ran on which of the two.
 */
namespace Ironvale.Engine.Tests.Objects;

public class CopyTests : World
{
    [Fact]
    public void References_and_bound_listeners_inside_a_copy_follow_it_and_others_stay()
    {
        var outside = new SceneObject("outside");
        var original = new SceneObject("tank");
        var turret = new SceneObject("turret", original) { LocalPosition = new Vector3(0, 1, 0) };
        var part = original.Add<Part>();
        part.Turret = turret;
        part.Outside = outside;
        part.Guns.Add((turret, 2));
        part.Clicked.Bind(part.Count);
        part.Clicked.Bind(part.CountBy, 10);
        // This listener captures part and isn't carried over. If it were, raising the twin's
        // signal would add 100 to the original.
        part.Clicked.Add(() => part.Clicks += 100);
        part.Clicks = 5;

        var copy = original.Copy(new Vector3(7, 0, 0), Quaternion.Identity);
        var twin = copy.Require<Part>();
        twin.Clicked.Raise();

        Assert.Equal("tank(Clone)", copy.Name);
        Assert.Same(copy.Find("turret"), twin.Turret);
        Assert.Same(copy.Find("turret"), twin.Guns[0].Gun);
        Assert.Same(outside, twin.Outside);
        // Clicks isn't copied, so the twin starts at 0 and its two bound listeners make 1 + 10 =
        // 11. The original still has 5, and its own signal later adds 1 + 10 + 100 to give 116.
        Assert.Equal((5, 11), (part.Clicks, twin.Clicks));
        Assert.Equal(new Vector3(7, 1, 0), twin.Turret!.Position);
        part.Clicked.Raise();
        Assert.Equal((116, 11), (part.Clicks, twin.Clicks));
    }

    [Fact]
    public void A_copy_is_as_large_as_its_original_on_the_same_layer_and_leaves_off_what_was_off()
    {
        var original = new SceneObject("tank") { LocalScale = new Vector3(2), Layer = 9 };
        original.Add<Part>().Enabled = false;
        new SceneObject("flag", original, active: false);
        new SceneObject("gun", original) { LocalScale = new Vector3(3) };
        var copy = original.Copy();
        Assert.Equal((9, false, false), (copy.Layer, copy.Require<Part>().Enabled, copy.Find("flag")!.Active));
        // Scales multiply down the tree: 2 * 3 = 6.
        Assert.Equal(new Vector3(6), copy.Find("gun")!.Scale);
    }

    /// <summary>
    /// A bound listener has to be a method like Part.Count, which can be pointed at the copy's own
    /// component.
    /// </summary>
    [Fact]
    public void A_lambda_can_not_be_bound() =>
        Assert.Throws<ArgumentException>(() => new Signal().Bind(() => Complaints.Clear()));

    private sealed class Part : Component
    {
        public SceneObject? Turret;
        public SceneObject? Outside;
        public List<(SceneObject Gun, int Barrels)> Guns { get; } = [];
        public Signal Clicked { get; } = new();
        [NotAuthored] public int Clicks;

        public void Count() => Clicks++;
        public void CountBy(int amount) => Clicks += amount;
    }
}
