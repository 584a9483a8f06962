/*
 * Checks that a Template makes independent instances, and that what its builder passes through
 * Template.Share is made once and then used by all of them. Crew shows both: it copies Driver into
 * Seen in OnCreated, and carries shared objects in Luggage.
 */
namespace Ironvale.Engine.Tests.Objects;

public class TemplateTests : World
{
    [Fact]
    public void Instances_are_prepared_before_they_are_created_and_know_nothing_of_each_other()
    {
        var template = new Template($"template {Guid.NewGuid()}", static tank => tank.Add<Crew>());
        var parent = new SceneObject("garage") { Position = new Vector3(0, 5, 0) };
        // Seen is "Ann" only if prepare runs before OnCreated. The place counts in the world, so
        // the parent's height of 5 is not added.
        var first = template.Place(new Vector3(7, 0, 0), parent: parent, prepare: static tank => tank.Require<Crew>().Driver = "Ann");
        var second = template.Make();
        Assert.Equal(("Ann", "nobody"), (first.Require<Crew>().Seen, second.Require<Crew>().Seen));
        Assert.Equal((parent, new Vector3(7, 0, 0)), (first.Parent, first.Position));
        Assert.True(second.ActiveInTree && !template.Original.ActiveInTree);
        Assert.False(template.Make(activate: false).Active);
    }

    [Fact]
    public void What_instances_share_is_made_once_for_each_template_even_if_one_stands_on_another()
    {
        var made = 0;
        // One Share lies inside another, and only the outer one counts. The builders of gun and
        // tank call this twice each, which makes four for both tanks together.
        object Make() => Template.Share(() => new object[] { Template.Share(() => new object()), made++ });
        var gun = new Template($"gun {Guid.NewGuid()}", gun => gun.Add<Crew>().Luggage = [Make(), Make()]);
        var tank = new Template($"tank {Guid.NewGuid()}", tank =>
        {
            var first = Make();
            // The gun shares its own things between the two calls of the tank, and must not mix up
            // which of them is which.
            gun.Make(tank);
            tank.Add<Crew>().Luggage = [first, Make()];
        });
        var (one, other) = (tank.Make(), tank.Make());
        Assert.Equal(4, made);
        Assert.Equal(one.GetAllInTree<Crew>().SelectMany(LuggageOf), other.GetAllInTree<Crew>().SelectMany(LuggageOf));
        // Four different objects come from the same line of code, so that line alone cannot be
        // what Share tells them apart by.
        Assert.Equal(4, one.GetAllInTree<Crew>().SelectMany(LuggageOf).Distinct().Count());

        static object[] LuggageOf(Crew crew) => crew.Luggage;
    }

    private sealed class Crew : Component
    {
        public string Driver { get; set; } = "nobody";
        public object[] Luggage { get; set; } = [];
        public string? Seen { get; private set; }

        protected internal override void OnCreated() => Seen = Driver;
    }
}
