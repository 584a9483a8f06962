using System.Numerics;
using Ironvale.Engine.Animation;
using Ironvale.Engine.Maths;
using Ironvale.Engine.Navigation;
using Ironvale.Engine.Objects;
using Ironvale.Engine.Physics;

namespace Ironvale.Bench;

public sealed partial class FullBattle
{
    private static readonly (string Path, Vector3 At)[] Bones =
    [
        ("Hips", new(0, 1, 0)),
        ("Hips/Spine", new(0, 0.3f, 0)),
        ("Hips/Spine/Head", new(0, 0.45f, 0)),
        ("Hips/Spine/LeftArm", new(-0.25f, 0.2f, 0)),
        ("Hips/Spine/LeftArm/Hand", new(0, -0.3f, 0)),
        ("Hips/Spine/RightArm", new(0.25f, 0.2f, 0)),
        ("Hips/Spine/RightArm/Hand", new(0, -0.3f, 0)),
        ("Hips/LeftLeg", new(-0.12f, -0.1f, 0)),
        ("Hips/LeftLeg/Foot", new(0, -0.45f, 0)),
        ("Hips/RightLeg", new(0.12f, -0.1f, 0)),
        ("Hips/RightLeg/Foot", new(0, -0.45f, 0)),
    ];

    private static readonly AnimationGraph Walking = new AnimationGraph("soldier").State("Walk", MakeWalk());

    private static Clip MakeWalk()
    {
        var walk = new Clip("walk", 1, loops: true);
        foreach (var (bone, _) in Bones)
        {
            var swing = bone.Contains("Left") ? 30 : -30;
            walk.Turn(bone, (0, new Vector3(swing, 0, 0)), (0.5f, new Vector3(-swing, 0, 0)), (1, new Vector3(swing, 0, 0)));
        }
        return walk;
    }

    private static SceneObject BuildSoldier()
    {
        var soldier = new SceneObject("soldier") { Position = PickPlace(0.4f) };
        foreach (var (path, at) in Bones)
        {
            var slash = path.LastIndexOf('/');
            var parent = slash < 0 ? soldier : soldier.Find(path[..slash]);
            var bone = new SceneObject(path[(slash + 1)..], parent) { LocalPosition = at };
            bone.Add(new CapsuleCollider
            {
                Radius = 0.1f,
                Length = 0.4f,
                IsTrigger = true,
                IsLimb = true,
            });
            bone.Add(new Body { IsKinematic = true });
        }
        soldier.Add(new Animator { Graph = Walking });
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

    /// <summary>Flies in an arc until it touches something, then starts again elsewhere.</summary>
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
