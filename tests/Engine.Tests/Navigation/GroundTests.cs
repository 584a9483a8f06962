/*
 * Checks that the navigation mesh of a loaded scene is baked from its colliders and follows them
 * while the game runs. Scenes.Load starts Yard.Build, which sets up the ground in two parts, and
 * Asks queries the mesh from its first-frame hook. The test then steps the game loop and asks
 * NavigationMesh.Current about points whose answers depend on one object each. Changes to the
 * scene show in the mesh only after further steps, so each one is followed by StepFor.
 */
using Ironvale.Engine.Navigation;
using Ironvale.Engine.Physics;

namespace Ironvale.Engine.Tests.Navigation;

public class GroundTests : World
{
    [Fact]
    public void A_scene_is_baked_before_its_first_frame_and_follows_cover_that_breaks_and_returns()
    {
        Scenes.Register("yard", () => new Yard());
        Scenes.Load("yard");
        GameLoop.StepFor(0.1);
        var waits = Scenes.FindFirst<Asks>()!;
        // Asks looked for ground in its own first frame, so this holds only if the mesh was there
        // by then.
        Assert.True(waits.FoundGround);
        // Agents can't walk where the trunk of the tree stands, but they can beside it.
        Assert.False(NavigationMesh.Current.FindNearest(new(10, 0, 0), 0.5f, out _));
        Assert.True(NavigationMesh.Current.FindNearest(new(11.6f, 0, 0), 0.2f, out _));
        GameLoop.StepFor(1);
        // The mesh has no hole below the cart, because agents steer around it.
        Assert.True(NavigationMesh.Current.FindNearest(new(-10, 0, 0), 0.1f, out _));
        // Agents can walk through the fog, whose layer isn't solid, but not on the last two metres of the yard, which lie outside
        // the walkable area.
        Assert.True(NavigationMesh.Current.FindNearest(new(-10, 0, 10), 0.1f, out _));
        Assert.False(NavigationMesh.Current.FindNearest(new(14, 0, 10), 0.1f, out _));

        // This line at x = 0 passes the crate at z = -3, the cover at z = 0 and the zone at z = 3.
        // Once the cover is gone it must be free, which also shows that neither the crate nor the
        // zone blocks it.
        Assert.True(NavigationMesh.Current.IsBlocked(new(0, 0, -5), new(0, 0, 5)));
        var cover = Scenes.Find("cover")!;
        // The cover ends the loop standing, so the Destroy below takes away something that still
        // blocks the line.
        foreach (var isThere in (bool[])[false, true])
        {
            cover.Active = isThere;
            GameLoop.StepFor(0.2);
            Assert.Equal(isThere, NavigationMesh.Current.IsBlocked(new(0, 0, -5), new(0, 0, 5)));
        }
        cover.Destroy();
        GameLoop.StepFor(0.2);
        Assert.False(NavigationMesh.Current.IsBlocked(new(0, 0, -5), new(0, 0, 5)));
    }

    private sealed class Yard : Scene
    {
        protected internal override IEnumerable<float> Build()
        {
            new SceneObject("asks").Add<Asks>();
            // The area runs in x from -15 to -15 + 28 = 13, while the ground reaches 15. Solids
            // holds all layers but 7, the layer of the fog.
            new SceneObject("walkable").Add(new WalkableGround { Solids = ~(1 << 7), Area = new Rect(-15, -15, 28, 30) });
            Block("fog", new(-10, 1, 10), new(2, 2, 2)).Object.Layer = 7;
            Block("ground", new(0, -1, 0), new(30, 2, 30));
            yield return 0.5f;
            Block("cover", new(0, 1, 0), new(6, 2, 1));
            Block("zone", new(0, 1, 3), new(6, 2, 1)).IsTrigger = true;
            var cart = new SceneObject("cart") { Position = new(-10, 1, 0) }.Add(new NavigationObstacle { Carves = false });
            // The load has a collider on a solid layer. It leaves no hole only because it hangs
            // below the cart, whose obstacle doesn't carve.
            Block("load", new(-10, 1, 0), new(2, 2, 2)).Object.SetParent(cart.Object);
            new SceneObject("tree") { Position = new(10, 2, 0) }.Add(new CapsuleCollider { Radius = 0.8f, Length = 4 });
            Block("crate", new(0, 1, -3), new(6, 2, 1)).Object.Add<Body>();
        }

        /// <summary>
        /// The position is the centre of the box, so the ground at y = -1 with a height of 2 has
        /// its top at 0. The collider is returned so that callers can go on to set its layer,
        /// trigger or parent.
        /// </summary>
        private static BoxCollider Block(string name, Vector3 at, Vector3 size) =>
            new SceneObject(name) { Position = at }.Add(new BoxCollider { Size = size });
    }

    private sealed class Asks : Component
    {
        public bool FoundGround { get; private set; }

        protected internal override void OnFirstFrame() =>
            FoundGround = NavigationMesh.Current.FindNearest(new(9, 0, 9), 0.1f, out _);
    }
}
