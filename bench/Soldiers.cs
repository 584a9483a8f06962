using System.Numerics;
using Ironvale.Content.Soldiers;
using Ironvale.Engine.Animation;
using Ironvale.Engine.Maths;
using Ironvale.Engine.Objects;
using Ironvale.Engine.Physics;
using Ironvale.Startup;

namespace Ironvale.Bench;

/// <summary>
/// Forty soldiers who march in circles, without a window. Only their animated models and physical bodies exist: they have no
/// weapons, health or behaviour trees.
/// </summary>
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
        Report("marching", all, "ms for a second of game", "3 or less");
        Each<Animator>(static animator => animator.Enabled = false);
        Report("of it animation", all - Cost(), "ms");

        new SceneObject("ground").Add(new BoxCollider { Size = new(500, 1, 500), Centre = new(0, -0.5f, 0) });
        Each<Marching>(static marching => marching.Enabled = false);
        Each<Body>(static body => body.IsKinematic = false);
        Each<Collider>(static collider => collider.IsTrigger = false);
        for (var i = 0; i < 20; i++)
            ThrowAbout();
        Report("all thrown about at once", ThrowAbout(), "ms", "60 or less");
        GameLoop.StepFor(10);
        Report("bodies that still move ten seconds later", marchers.Sum(MovingBodies), "", "0");
        Report("all lying there", Cost(), "ms", "6 or less");

        double ThrowAbout()
        {
            Each<Body>(static body => body.Push(new Vector3(0, body.Mass * 3, 0)));
            return Cost(2);
        }

        void Each<T>(Action<T> change) where T : Component
        {
            foreach (var marcher in marchers)
                marcher.GetAllInTree<T>().ForEach(change);
        }
    }

    private static int MovingBodies(SceneObject soldier) => soldier.GetAllInTree<Body>().Count(static body => !body.IsAsleep);

    private static double Cost(int seconds = Seconds) => CostOf(() => GameLoop.StepFor(seconds)).Seconds * 1000 / seconds;

    internal static SceneObject Place(int number)
    {
        var soldier = new SceneObject("soldier") { Position = new Vector3(number % 8 * 12, 0, number / 8 * 12) };
        soldier.Add<Marching>();
        var animator = SoldierModels.All[number % 28].Place(soldier.Position, soldier.Rotation, soldier).Require<Animator>();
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
