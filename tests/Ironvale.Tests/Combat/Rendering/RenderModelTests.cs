/*
 * Tests how an object on the network gets, changes and gives back its visible model, how large
 * that model is, and when explosives attached to the object go off. Each test starts with a served
 * battle and a spawned Thing, whose model is chosen by template or by name. Models come from a
 * pool, so several tests check that the same instance returns, and in what state.
 */
using Ironvale.Combat.Damage;
using Ironvale.Combat.Rendering;
using Ironvale.Combat.Weapons;
using Ironvale.Content.Models;
using Ironvale.Engine.Graphics;
using Ironvale.Engine.Multiplayer;

namespace Ironvale.Tests.Combat.Rendering;

public class RenderModelTests : BattleTest
{
    private static readonly Template Crate = new("crate", static o =>
    {
        o.Add<BaseRender>();
        o.Add(new MeshRenderer { Mesh = new MeshBuilder().Box(Vector3.Zero, Vector3.One).Build("crate") });
    });

    /// <summary>
    /// A new one is spawned for each test, after Serve, because xUnit creates the class anew for
    /// each test case.
    /// </summary>
    private readonly Thing thing;

    public RenderModelTests()
    {
        Serve();
        thing = Spawn(static o => o.Add<Thing>()).Require<Thing>();
    }

    [Fact]
    public void A_model_comes_from_the_pool_and_goes_back_once()
    {
        var given = new List<BaseRender?>();
        // The handler reads the render property itself, so the test also requires that the event
        // is raised while the old model is still in place.
        thing.onUnspawRender += () => given.Add(thing.render);
        thing.prefabRender = Crate;
        var first = thing.render!;
        // Choosing the template that is already shown must change nothing. Together with the
        // return from the pool below, this makes two initialisations, not three.
        thing.prefabRender = Crate;
        Assert.Same(first, thing.render);
        thing.prefabRender = null;
        // The second null finds no model to give back, so the event must not be raised again.
        thing.prefabRender = null;
        Assert.Equal([first], given);
        Assert.False(first.Object.ActiveInTree);
        thing.prefabRender = Crate;
        Assert.Same(first, thing.render);
        Assert.Equal(2, thing.Shown);
    }

    [Fact]
    public void A_gun_that_was_aimed_and_thrown_back_returns_to_its_first_pose_for_the_next_vehicle()
    {
        thing.prefabRender = Mantis.Model;
        var gun = (LandVehicleRender)thing.render!;
        // The pose is noted before anything moves. The test then tilts the cradle and pushes the
        // recoiling part back by a metre, as aiming and firing would.
        var rest = (gun.m_Cradle!.LocalRotation, gun.recoilItem!.LocalPosition);
        gun.m_Cradle.LocalRotation = Rotations.FromEuler(14, 0, 0);
        gun.recoilItem.LocalPosition -= Vector3.UnitZ;
        thing.prefabRender = null;
        thing.prefabRender = Mantis.Model;
        // Without this check a fresh instance would pass too, and say nothing about whether a used
        // one is reset.
        Assert.Same(gun, thing.render);
        Assert.Equal(rest, (gun.m_Cradle.LocalRotation, gun.recoilItem.LocalPosition));
    }

    [Fact]
    public void A_name_from_the_network_can_choose_models_only()
    {
        thing.prefabRenderResources = Badger.Model.Name;
        var badger = thing.render;
        Assert.IsType<LandVehicleRender>(badger);
        // The refused name also removes the badger, so the thing is left without a model instead
        // of keeping the last one.
        thing.prefabRenderResources = "BattleTank"; // a template of the game, but no model
        Assert.Null(thing.render);
        Assert.Contains("BattleTank", Assert.Single(Complaints));
        thing.prefabRenderResources = Badger.Model.Name;
        thing.resetInstance();
        Assert.Null(thing.render);
    }

    [Fact]
    public void Bounds_hold_every_visible_part_of_a_model()
    {
        thing.prefabRender = Crate;
        var model = thing.render!;
        // The lid is raised by 2 and is 1 high like the crate, so both together measure 3. Its
        // width adds nothing.
        var lid = new SceneObject("lid", model.Object) { LocalPosition = new Vector3(0, 2, 0) };
        lid.Add(new MeshRenderer { Mesh = new MeshBuilder().Box(Vector3.Zero, Vector3.One).Build("lid") });
        // A part without height doesn't count.
        new SceneObject("flat", model.Object).Add(new MeshRenderer
        {
            Mesh = new MeshBuilder().Box(Vector3.Zero, new(90, 0, 90)).Build("flat"),
        });
        Assert.Equal(3, model.GetBounds().Size.Y, 0.01f);
        // The flat part is 90 wide, so the width would show at once if it were counted.
        Assert.Equal(1, model.GetBounds().Size.X, 0.01f);
        // A hidden part is left out by default, which brings the height back to 1, but it counts
        // when the caller asks for inactive parts.
        lid.Active = false;
        Assert.Equal(1, model.GetBounds().Size.Y, 0.01f);
        Assert.Equal(3, model.GetBounds(pIgnoreInactive: false).Size.Y, 0.01f);
    }

    [Theory]
    [InlineData(Weapon.none, true, false)]
    [InlineData(Weapon.none, false, true)]
    [InlineData(Weapon.TankShell, true, true)]
    public void Explosives_on_a_thing_go_off_with_it_unless_it_ends_its_own_life(Weapon weapon, bool isByItself, bool explodes)
    {
        Arsenal.Place();
        var mine = Arsenal.Shell.Place(thing.Position);
        NetServer.Spawn(mine);
        thing.Object.Add<glue>().Add(mine);
        // Only the pair of no weapon and the thing's own id spares the mine. The id plus one
        // serves as somebody else's, and a real weapon sets the mine off even with the thing's own
        // id.
        thing.checkDetonaterSelf(weapon, isByItself ? thing.NetId : thing.NetId + 1);
        Assert.Equal(explodes, mine.Require<Explosion>().exploded);
    }

    private sealed class Thing : RenderBase
    {
        public int Shown { get; private set; }

        protected override void OnInitRender(BaseRender pRenderType)
        {
            base.OnInitRender(pRenderType);
            // Counts how often a model was set up, which tells a real change from a repeated
            // assignment.
            Shown++;
        }
    }
}
