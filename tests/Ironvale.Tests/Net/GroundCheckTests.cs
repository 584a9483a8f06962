/*
 * Checks that ContinuousGroundCheck lifts an object that lies well below the ground back onto it,
 * and leaves others where they are.
 */
using Ironvale.Engine.Physics;

namespace Ironvale.Tests.Net;

/// <summary>Ground from x = -10 to 10 at height 3, with a roof above its right half.</summary>
public class GroundCheckTests : GameTest
{
    public GroundCheckTests()
    {
        // Positions are centres: the ground reaches from 2 to 3 in height, and the roof from 9 to
        // 10 above x = 1 to 9.
        Place(new Vector3(0, 2.5f, 0), new Vector3(20, 1, 20));
        Place(new Vector3(5, 9.5f, 0), new Vector3(8, 1, 20));
        GameLoop.StepFor(0.1);
    }

    /// <summary>
    /// An object 0.2 deep stays, one 7 deep is lifted to 3. Just beyond the edge it lands on the
    /// edge at -10, far away in the middle at 0.
    /// </summary>
    [Theory]
    [InlineData("stands on the ground, below a roof", 5, 3, 5, 3)]
    [InlineData("hangs above it", -5, 8, -5, 8)]
    [InlineData("lies a little in it, below a roof", 5, 2.8f, 5, 2.8f)]
    [InlineData("fell through it", -5, -4, -5, 3)]
    [InlineData("lies beyond its edge", -13, -4, -10, 3)]
    [InlineData("lies far away", 80, -4, 0, 3)]
    public void A_vehicle_below_the_ground_is_put_onto_it(string what, float x, float y, float toX, float toY)
    {
        // The result must be the same whether the object has a Body or not.
        foreach (var hasBody in new[] { false, true })
        {
            var witness = new SceneObject(what) { Position = new Vector3(x, y, 0) }.Add<Witness>();
            if (hasBody)
                witness.Object.Add(new Body { UsesGravity = false });
            witness.ContinuousGroundCheck(0.2f);
            GameLoop.StepFor(0.5);
            Assert.Equal(toX, witness.Position.X, 0.01);
            Assert.Equal(toY, witness.Position.Y, 0.01);
        }
    }

    private static void Place(Vector3 at, Vector3 size) =>
        new SceneObject("ground") { Position = at, Layer = GameLayers.Ground }.Add(new BoxCollider { Size = size });
}
