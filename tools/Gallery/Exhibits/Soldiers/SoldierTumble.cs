/*
 * Freezes a whole fall into one picture by hitting each column of soldiers 0.2 s before its left
 * neighbour. Show places two rows, one standing and one running, and gives each soldier a Victim.
 * That component waits for its HitAt and then turns the animated figure into loose bodies and
 * blasts them.
 */
using Ironvale.Content.Soldiers;
using Ironvale.Engine.Animation;
using Ironvale.Engine.Physics;
using Ironvale.Foundation;

namespace Ironvale.Gallery.Exhibits;

/// <summary>Soldiers are hit one after the other, from right to left, so that one picture shows the whole fall.</summary>
public class SoldierTumble : Exhibit
{
    private const int Soldiers = 12;

    public override string About => "soldiers who are hit and fall, each a moment before the next";

    public override float SecondsBeforePicture => 2.5f;

    public override void Show()
    {
        Vehicles.PlaceStage(0xB9B2A4);
        GameLayers.LetShotsPass();
        new SceneObject("Floor").Add(new BoxCollider { Size = new(200, 1, 200), Centre = new(0, -0.5f, 0) });
        for (var i = 0; i < Soldiers * 2; i++)
        {
            var row = i / Soldiers;
            var at = new Vector3((i % Soldiers - (Soldiers - 1) / 2f) * 1.8f, 0, 2.2f - row * 4.4f);
            var soldier = SoldierModels.All[(i * 5 + 2) % 28].Place(at, Rotations.FromEuler(0, 140 - row * 150, 0));
            soldier.Require<Animator>().Set("Speed_f", row);
            // Column 0 is hit at 2.4 s and column 11 at 0.2 s, so at 2.5 s the falls are between
            // 0.1 s and 2.3 s old.
            soldier.Add(new Victim { HitAt = 2.4f - i % Soldiers * 0.2f });
        }
        Vehicles.Look(28, 7);
    }

    private sealed class Victim : Component
    {
        public float HitAt { get; set; }

        protected override void OnPhysicsStep()
        {
            if (Clock.GameTime < HitAt)
                return;
            // The hit happens once, so the component stops itself first. The animator has to stop
            // too, or it would go on posing the limbs that physics should now move.
            Enabled = false;
            Object.Require<Animator>().Enabled = false;
            var bodies = Object.GetAllInTree<Body>();
            foreach (var collider in Object.GetAllInTree<Collider>())
                collider.IsTrigger = false;
            foreach (var body in bodies)
            {
                // A kinematic body ignores forces, so it is released before the blast.
                body.IsKinematic = false;
                body.Blast(46, Position + Object.Forward * 0.9f + new Vector3(0.3f, 0.2f, 0), 3);
            }
        }
    }
}
