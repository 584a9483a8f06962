/*
 * Takes a crater from a pool and steps the game loop to check that it sinks in height only and is
 * then given back.
 */
using Ironvale.Combat.Damage;
using Ironvale.Engine.Pooling;

namespace Ironvale.Tests.Combat;

public class CraterTests : GameTest
{
    private static readonly Template Crater = new("sinking crater", static o => o.Add<CraterHide>());

    [Fact]
    public void A_crater_sinks_within_ten_seconds_and_goes_back_to_its_pool()
    {
        var pool = new SceneObject("poolScene").Add<Pool>();
        var crater = pool.Take(Crater);
        crater.LocalScale = new(2);
        GameLoop.StepFor(1.2);
        Assert.Equal((2, 2), (crater.LocalScale.X, crater.LocalScale.Z));
        Assert.Equal(1.7f, crater.LocalScale.Y, 3);
        // The checks fall at 1.2 + 8 = 9.2 seconds, still taken, and at 10.4, returned.
        GameLoop.StepFor(8);
        Assert.True(pool.IsTaken(crater));
        GameLoop.StepFor(1.2);
        Assert.False(pool.IsTaken(crater));
    }
}
