using System.Numerics;
using Ironvale.Content.Soldiers;
using Ironvale.Engine.Animation;
using Ironvale.Engine.Maths;
using Ironvale.Engine.Objects;
using Ironvale.Engine.Physics;
using Ironvale.Startup;

namespace Ironvale.Bench;

/// <summary>Forty soldiers who march in circles, armed, without a window: their bodies alone, no rules and no minds.</summary>
public sealed class Soldiers : Measurement
{
    private const int Seconds = 120;

    public override string Question => "What do the animated bodies of forty soldiers cost?";

    public override void Run()
    {
        GameWorld.Begin(seed: 1, date: new DateTime(2030, 1, 1));
        var marchers = Enumerable.Range(0, 40).Select(Place).ToList();
        WarmUp();
        var all = Cost();
        Report("all of it", all, "ms for a second of game", "5 or less");
        Set<Animator>(false);
        var still = Cost();
        Report("of it animation", all - still, "ms");
        Set<Collider>(false);
        Set<Body>(false);
        var bare = Cost();
        Report("of it colliders on the bones", still - bare, "ms");

        Set<Body>(true);
        Set<Collider>(true);
        Set<Marching>(false);
        new SceneObject("ground").Add(new BoxCollider { Size = new Vector3(500, 1, 500), Centre = new Vector3(0, -0.5f, 0) });
        Each<Body>(static body => body.IsKinematic = false);
        Each<Collider>(static collider => collider.IsTrigger = false);
        Report("all forty falling down", Cost(5), "ms");
        GameLoop.StepFor(10);
        Report("bodies that still move afterwards", marchers.Sum(static m => m.GetAllInTree<Body>().Count(static body => !body.IsAsleep)), "", "0");
        Report("all forty lying there", Cost(), "ms");

        void Set<T>(bool enabled) where T : Component => Each<T>(component => component.Enabled = enabled);

        void Each<T>(Action<T> change) where T : Component
        {
            foreach (var marcher in marchers)
                marcher.GetAllInTree<T>().ForEach(change);
        }
    }

    private static double Cost(int seconds = Seconds) => CostOf(() => GameLoop.StepFor(seconds)).Seconds * 1000 / seconds;

    private static SceneObject Place(int number)
    {
        var soldier = new SceneObject("soldier") { Position = new Vector3(number % 8 * 12, 0, number / 8 * 12) };
        soldier.Add<Marching>();
        var animator = SoldierModels.All[number % 28].Place(parent: soldier).Require<Animator>();
        animator.Set("WeaponType_int", 2);
        animator.Set("Body_Horizontal_f", 0.9f);
        return soldier;
    }

    private sealed class Marching : Component
    {
        private Animator? animator;

        protected override void OnFrame()
        {
            animator ??= Object.GetInTree<Animator>();
            Rotation *= Rotations.FromEuler(0, 60 * Clock.FrameTime, 0);
            Position += Object.Forward * 3 * Clock.FrameTime;
            animator!.Set("Speed_f", 0.5f + 0.05f * MathF.Sin((float)Clock.GameTime));
        }
    }
}
