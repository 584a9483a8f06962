using System.Numerics;
using Ironvale.Content.Soldiers;
using Ironvale.Engine.Animation;
using Ironvale.Engine.Maths;
using Ironvale.Engine.Navigation;
using Ironvale.Engine.Objects;
using Ironvale.Engine.Physics;

namespace Ironvale.Bench;

public sealed partial class FullBattle
{
    private static SceneObject BuildSoldier(int number)
    {
        var soldier = new SceneObject("soldier") { Position = PickPlace(0.4f) };
        SoldierModels.All[number % SoldierModels.All.Count]
            .Place(soldier.Position, soldier.Rotation, soldier)
            .Require<Animator>()
            .Set("Speed_f", 0.5f);
        soldier.Add<NavigationAgent>();
        soldier.Add<Way>();
        Send(soldier, speed: 3);
        return soldier;
    }

    private static void BuildShell()
    {
        var shell = new SceneObject("shell");
        shell.Add(new SphereCollider { Radius = 0.15f, IsTrigger = true });
        shell.Add(new Body { IsKinematic = true, IsProjectile = true });
        shell.Add<Flight>();
    }

    /// <summary>Flies in an arc until it touches something, then starts again at another place.</summary>
    private sealed class Flight : Component, ITouchBegan
    {
        private Vector3 velocity;

        protected override void OnEnabled() => Launch();

        protected override void OnPhysicsStep()
        {
            velocity += Simulation.Gravity * Clock.PhysicsStep;
            Object.Require<Body>().MoveTo(Position + velocity * Clock.PhysicsStep);
        }

        public void OnTouchBegan(Touch touch) => Launch();

        private void Launch()
        {
            Position = PickPlace(0.4f) + Vector3.UnitY * 8;
            velocity = new Vector3(RandomSource.Shared.Between(-20, 20), 10, RandomSource.Shared.Between(-20, 20));
        }
    }
}
