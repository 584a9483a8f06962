/*
 * Checks how TreeAsset.Read turns JSON into a behaviour tree: which mistakes it reports, how it
 * converts values to the fields of a task, and how one tree takes in another by name. Trees for
 * the inclusion tests are written to a temporary folder, because an included tree is looked up as
 * a file beside the one that names it. The small types at the end are there to be named in the
 * JSON of these tests.
 */
using Ironvale.Engine.BehaviourTrees;

namespace Ironvale.Engine.Tests.BehaviourTrees;

public class AssetTests : TreeWorld
{
    /// <summary>
    /// Each message leads from "run" or "variables" down to the mistake, with list places in
    /// brackets and fields after a dot. A value such as "$Time" stands for a variable, which must
    /// be declared, be of the field's kind and belong to a field that may follow variables.
    /// </summary>
    [Theory]
    [InlineData("""{ "run": "Dance" }""", "soldier.json, run/Dance: there is no task")]
    [InlineData("""{ "run": { "Wait": { "secs": 2 } } }""", "run/Wait.secs: there is no such field. Known are Seconds, AtMost")]
    [InlineData("""{ "run": { "Wait": "long" } }""", "run/Wait.Seconds: \"long\" is no float")]
    [InlineData("""{ "run": { "Repeat": ["Wait", "Wait"] } }""", "run/Repeat: only one task")]
    [InlineData("""{ "run": { "Selector": ["Wait", { "Sequence": [] }] } }""", "run/Selector[1]/Sequence: list the tasks")]
    [InlineData("""{ "run": { "Wait": "$Time" } }""", "run/Wait.Seconds: the variable Time is not declared")]
    [InlineData(
        """{ "variables": { "Time": "int" }, "run": { "Wait": "$Time" } }""",
        "Time is of kind int, but this field of kind float")]
    [InlineData("""{ "variables": { "Time": "hours" }, "run": "Wait" }""", "variables/Time: there is no kind \"hours\"")]
    [InlineData("""{ "variables": { "At": { "vector": [1, 2] } }, "run": "Wait" }""", "variables/At: [1, 2] is no vector")]
    [InlineData(
        """{ "variables": { "State": "int" }, "run": { "Compare": { "value": "$State", "to": true } } }""",
        "run/Compare.to: true is no int")]
    [InlineData(
        """{ "variables": { "Rounds": "int" }, "run": { "Step": { "frames": "$Rounds" } } }""",
        "run/Step.frames: this field is fixed and can't follow the variable Rounds")]
    [InlineData("""{ "run": { "Looker": { "mask": ["Sky"] } } }""", "run/Looker.mask: \"Sky\" is no layer")]
    [InlineData("""{ "run": }""", "line 1: this is no JSON")]
    public void A_mistake_is_reported_with_its_place(string json, string message) =>
        Assert.Contains(
            message, Assert.Throws<InvalidDataException>(() => TreeAsset.Read("soldier", json, "soldier.json")).Message);

    [Fact]
    public void Fields_take_layers_lists_of_variables_and_kinds_of_the_games_own()
    {
        // Layers become bits of a mask: 8 is 0x100 and 9 is 0x200, together 0x300.
        Layers.Define(new Dictionary<string, int> { ["Ground"] = 8, ["Enemy"] = 9 });
        // Upper and lower case do not matter for fields: "mask" fills Mask. An entry of "masks"
        // may be a list or a single layer, so the two entries give 0x300 and 0x200.
        var tree = Plant("""
            { "variables": { "Friend": "object", "Colour": { "SharedColor": { "r": 1 } } },  // comments are fine
              "run": { "Looker": { "mask": ["Ground", "Enemy"], "masks": [["Ground", "Enemy"], "Enemy"],
                "ignore": ["$Friend"], "tint": "$Colour", "range": 9 } } }
            """);
        var friend = new SceneObject("friend");
        // The variable gets its value only after the tree was read, so Ignore[0] has to follow the
        // variable by name.
        tree.Set("Friend", friend);
        var task = tree.FindTask<Looker>()!;
        Assert.Equal((0x300, friend, 1, 9), (task.Mask, task.Ignore[0].Value, task.Tint.Value.R, task.Range));
        Assert.Equal([0x300, 0x200], task.Masks);
    }

    [Fact]
    public void A_tree_has_the_variables_of_those_that_it_runs()
    {
        var folder = Directory.CreateTempSubdirectory("trees").FullName;
        // Both trees declare Speed, but only this one has Post. The outer tree must take Post over
        // without a clash over Speed.
        File.WriteAllText(
            Path.Combine(folder, "watch.json"),
            """{ "variables": { "Speed": "float", "Post": "vector" }, "run": { "Sequence": [{ "IsSet": "$Post" }, { "Raise": "Left" }] } }""");
        var tree = new SceneObject("unit").Add<BehaviourTree>();
        tree.Asset = TreeAsset.Read(
            "soldier", """{ "variables": { "Speed": "float" }, "run": { "Tree": "watch" } }""", Path.Combine(folder, "soldier.json"));
        // The files are gone before the tree starts, so Read must have taken in the included tree
        // completely.
        Directory.Delete(folder, recursive: true);
        var hasLeft = false;
        tree.Listen("Left", () => hasLeft = true);
        // IsSet lets the sequence go on only if this value, given to the outer tree, reaches the
        // included one. The event "Left" is the proof.
        tree.Offer("Post", Vector3.UnitX);
        tree.Start();
        GameLoop.Step();
        Assert.True(hasLeft);
    }

    [Fact]
    public void Trees_that_include_each_other_are_refused()
    {
        var folder = Directory.CreateTempSubdirectory("trees").FullName;
        var soldier = Path.Combine(folder, "soldier.json");
        File.WriteAllText(soldier, """{ "run": { "Tree": "watch" } }""");
        // The circle closes inside a Repeat, so it must be found at any depth. The message names
        // the file and the place where the first tree would come in again.
        File.WriteAllText(Path.Combine(folder, "watch.json"), """{ "run": { "Repeat": [{ "Tree": "soldier" }] } }""");
        var mistake = Assert.Throws<InvalidDataException>(() => TreeAsset.Read("soldier", File.ReadAllText(soldier), soldier));
        Directory.Delete(folder, recursive: true);
        Assert.Contains("watch.json, run/Repeat[0]/Tree: the tree \"soldier\" would include itself", mistake.Message);
    }

    /// <summary>
    /// The base of Looker, here to show that the JSON can also set fields which a task inherits.
    /// </summary>
    public abstract class Ranged : TreeTask
    {
        public int Range;
    }

    /// <summary>
    /// JSON names a task by its class, so renaming this type or its fields breaks the texts above.
    /// Mask and Masks are plain numbers that accept layer names, while Ignore and Tint can follow
    /// variables.
    /// </summary>
    public sealed class Looker : Ranged
    {
        public int Mask;
        public int[] Masks = [];
        public Shared<SceneObject>[] Ignore = [];
        public Shared<Color> Tint = Color.White;
    }

    /// <summary>
    /// The class name serves as a kind of variable in the JSON, which is how a game adds kinds of
    /// its own; the object given there fills the fields of the Color.
    /// </summary>
    public sealed class SharedColor : Shared<Color>;
}
