/*
 * Shows a fall and the recovery from it in a single picture by giving each column of two rows its
 * own moment of impact. Show builds the floor and, for each soldier, a parent object with the
 * ragdoll manager and a Victim, under which the model is placed. Victim links the manager to the
 * model's animator on its first frame, waits for HitAt, and then pushes once.
 */
using Ironvale.Content.Soldiers;
using Ironvale.Engine.Animation;
using Ironvale.Engine.Multiplayer;
using Ironvale.Engine.Physics;
using Ironvale.Foundation;
using Ironvale.Infantry;

namespace Ironvale.Gallery.Exhibits;

/// <summary>Soldiers who were hit one after the other, from right to left: they fall, lie, and get up again.</summary>
public class SoldierRising : Exhibit
{
    private const int Soldiers = 14;

    public override string About => "soldiers who fall and get up again, each a moment before the next";

    public override float SecondsBeforePicture => 6.1f;

    public override void Show()
    {
        Vehicles.PlaceStage(0xB9B2A4);
        GameLayers.LetShotsPass();
        var floor = new SceneObject("Floor") { Layer = GameLayers.Ground };
        floor.Add(new BoxCollider { Size = new(200, 1, 200), Centre = new(0, -0.5f, 0) });
        for (var i = 0; i < Soldiers * 2; i++)
        {
            var row = i / Soldiers;
            var at = new Vector3((i % Soldiers - (Soldiers - 1) / 2f) * 1.9f, 0, 2.4f - row * 5);
            var soldier = new SceneObject("Soldier") { Position = at, Rotation = Rotations.FromEuler(0, 160, 0) };
            // As 5 and 28 share no factor, the 28 soldiers get 28 different models.
            SoldierModels.All[(i * 5 + 3) % 28].Place(soldier.Position, soldier.Rotation, soldier);
            soldier.Add<NetObject>();
            soldier.Add<RagdollManager>();
            // Column 0 is hit at 5.6 s and column 13 at 0.92 s, so at 6.1 s they are 0.5 s and
            // 5.18 s past the hit. The sign of Push sends one row backward and the other forward.
            soldier.Add(new Victim { HitAt = 5.6f - i % Soldiers * 0.36f, Push = row == 0 ? -1.6f : 1.6f });
        }
        Vehicles.Look(30, 6.9f);
    }

    private sealed class Victim : Component
    {
        public float HitAt { get; set; }

        public float Push { get; set; }

        protected override void OnFirstFrame() =>
            Object.Require<RagdollManager>().ConfigureRagDoll(Object.GetInTree<Animator>()!);

        protected override void OnFrame()
        {
            if (Clock.GameTime < HitAt)
                return;
            // Switching itself off keeps the push from being repeated on each later frame.
            Enabled = false;
            Object.Require<RagdollManager>().AddForce(Object.Forward * Push * 10, pResetRagdoll: true, pMaxTimeEfet: 2);
        }
    }
}
