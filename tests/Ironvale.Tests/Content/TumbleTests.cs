/*
 * Checks the turn that a blown-off gun makes, for twelve flight directions and six aims under a
 * tilted camera. The turn starts from the gun's own direction and must then show it from the side.
 */
using Ironvale.Content.Models;
using Ironvale.Engine.Graphics;

namespace Ironvale.Tests.Content;

public class TumbleTests : GameTest
{
    [Fact]
    public void The_gun_of_a_flying_turret_is_seen_from_the_side_wherever_it_flies_and_pointed()
    {
        var camera = new SceneObject("Camera") { Rotation = Rotations.FromEuler(42, 34, 0) };
        camera.Add<Camera>();
        for (var heading = 0; heading < 360; heading += 30)
        {
            var flight = Vector3.Transform(new Vector3(0, 6, 11), Rotations.FromEuler(0, heading, 0));
            for (var aim = 15; aim < 360; aim += 60)
            {
                var gun = Vector3.Transform(Vector3.UnitZ, Rotations.FromEuler(0, aim, 0));
                var tumble = Tumble.From(gun, flight);
                Assert.Equal(gun, Vector3.Transform(gun, tumble.At(0)));
                foreach (var share in (float[])[0.6f, 1])
                {
                    var seen = Vector3.Dot(Vector3.Transform(gun, tumble.At(share)), camera.Right);
                    // The part of the gun along the camera's right axis is its visible length, 1
                    // being a full side view.
                    Assert.InRange(MathF.Abs(seen), 0.65f, 1);
                    // Equal signs mean that gun and flight point to the same side of the picture.
                    // The small margin covers flights straight towards or away from the camera,
                    // where the product is near zero.
                    Assert.True(seen * Vector3.Dot(flight, camera.Right) > -0.01f, $"{heading}, {aim}: the gun points back");
                }
            }
        }
    }
}
