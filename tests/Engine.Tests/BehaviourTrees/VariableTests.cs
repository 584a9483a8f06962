/*
 * Checks the variables and events of behaviour trees: values set from outside, listeners,
 * restoring, and the handling of unknown names and wrong types. The tests plant a tree, write or
 * read its variables by name and, where tasks matter, start it and step the game loop. Errors that
 * the engine reports instead of throwing are read from Complaints.
 */
using Ironvale.Engine.BehaviourTrees;

namespace Ironvale.Engine.Tests.BehaviourTrees;

public class VariableTests : TreeWorld
{
    /// <summary>
    /// The names "speed" and "Speed" differ in case alone and are separate variables. The run
    /// copies the first to the second, sets the point to zero and raises an event with the copied
    /// value.
    /// </summary>
    private const string Patrol = """
        { "variables": { "speed": { "float": 3 }, "Speed": "float", "WayPoints": "objects", "GoPoint": { "vector": [1, 2, 3] } },
          "run": { "Sequence": [
            { "Set": { "variable": "$Speed", "to": "$speed" } },
            { "Set": { "variable": "$GoPoint", "to": [0, 0, 0] } },
            { "Raise": { "event": "Arrived", "value": "$Speed" } } ] } }
        """;

    [Fact]
    public void Values_written_before_the_start_reach_the_tasks_and_their_events()
    {
        var tree = Plant(Patrol);
        var heard = new List<float>();
        tree.Listen<float>("Arrived", heard.Add);
        // A listener without a parameter hears the event too. Its exception becomes one complaint
        // and does not keep the value from the other listener.
        tree.Listen("Arrived", () => throw new InvalidOperationException("deaf"));
        // Replaces the asset's value of 3 before the first tick, so 7 is what gets copied and
        // raised.
        tree.Set("speed", 7f);
        tree.Start();
        GameLoop.Step();
        Assert.Equal((7, Vector3.Zero), (tree.Get<float>("Speed"), tree.Get<Vector3>("GoPoint")));
        Assert.Equal([7], heard);
        Assert.Single(Complaints);
    }

    [Fact]
    public void A_listener_that_has_left_hears_no_more_and_the_others_do()
    {
        var tree = Plant(Patrol);
        var heard = "";
        // The delegate is kept in a variable because Unlisten has to be given the same one; a
        // second lambda with the same body would not be equal to it.
        Action first = () => heard += "1";
        tree.Listen("Hit", first);
        tree.Listen("Hit", () => heard += "2");
        tree.Listen("Hit", () => heard += "3");
        tree.Unlisten("Hit", first);
        tree.Raise("Hit");
        Assert.Equal("23", heard);
    }

    [Theory]
    [InlineData("text", false)]
    [InlineData("objects", false)]
    [InlineData("text", true)]
    [InlineData("objects", true)]
    public void An_empty_text_or_list_counts_as_not_set(string kind, bool isFilled)
    {
        var tree = Plant($$"""
            { "variables": { "Thing": "{{kind}}" }, "run": { "Sequence": [ { "IsSet": "$Thing" }, { "Step": "A" } ] } }
            """);
        // The list variable starts as an empty list, not null, and Get returns the list itself, so
        // adding to it changes the variable.
        if (kind == "text")
            tree.Set("Thing", isFilled ? "north" : "");
        else if (isFilled)
            tree.Get<List<SceneObject>>("Thing").Add(tree.Object);
        tree.Start();
        GameLoop.Step();
        Assert.Equal(isFilled, Calls.Contains("A"));
    }

    [Fact]
    public void A_restored_instance_has_the_assets_values_again()
    {
        var tree = Plant("""{ "variables": { "Held": "bool", "Points": "objects" }, "run": { "Step": { "frames": 2 } } }""");
        tree.Set("Held", true);
        tree.Get<List<SceneObject>>("Points").Add(tree.Object);
        tree.FindTask<Step>()!.Frames = 5;
        tree.FindTask<Step>()!.Name = "changed";
        // Restoring covers variables and the fields of tasks. Frames returns to the asset's 2,
        // Name to the class's default as the asset gives none, and the list that was changed in
        // place is empty again.
        tree.Instance!.Restore();
        Assert.False(tree.Get<bool>("Held"));
        Assert.Empty(tree.Get<List<SceneObject>>("Points"));
        Assert.Equal((2, ""), (tree.FindTask<Step>()!.Frames, tree.FindTask<Step>()!.Name));
    }

    [Fact]
    public void Unknown_names_are_reported_once_and_wrong_types_refused()
    {
        var tree = Plant(Patrol);
        Assert.True(tree.Declares("WayPoints"));
        Assert.False(tree.Declares("waypoints"));
        tree.Set("Stoped", true);
        // The second write to the same unknown name adds no further complaint.
        tree.Set("Stoped", true);
        Assert.Contains("\"Stoped\"", Assert.Single(Complaints));
        Assert.Throws<ArgumentException>(() => tree.Set("Speed", "fast"));
        // A float is not converted when it is read as an int; the type has to match.
        Assert.Throws<ArgumentException>(() => tree.Get<int>("Speed"));
    }
}
