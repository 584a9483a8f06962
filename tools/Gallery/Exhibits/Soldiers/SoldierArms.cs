/*
 * Shows one column for each weapon and four rows for what the soldier does with it. The weapon is
 * given first and the animator's values are set afterwards, so that a row can override the stance.
 */
using Ironvale.Content.Soldiers;
using Ironvale.Content.Weapons;
using Ironvale.Engine.Animation;

namespace Ironvale.Gallery.Exhibits;

/// <summary>A soldier with each weapon: standing, running, shooting, and from behind.</summary>
public class SoldierArms : Exhibit
{
    public override string About => "soldiers with each of their weapons";

    public override float SecondsBeforePicture => 1.03f;

    public override void Show()
    {
        Vehicles.PlaceStage(0xB9B2A4);
        for (var i = 0; i < HandWeapons.All.Count; i++)
        {
            for (var row = 0; row < 4; row++)
            {
                var at = new Vector3((i - 3) * 2.1f, 0, (1.5f - row) * 3.6f);
                // Picks varied models and wraps at 28: column 2, row 3 gives 18 + 12 = 30 and so
                // model 2.
                var soldier = SoldierModels.All[(i * 9 + row * 4) % 28].Place(
                    at, Rotations.FromEuler(0, row == 3 ? -30 : 140, 0));
                Armed.Give(soldier, HandWeapons.All[i]);
                var animator = soldier.Require<Animator>();
                // Only row 1 runs, leaning a little.
                animator.Set("Speed_f", row == 1 ? 1 : 0);
                animator.Set("Body_Vertical_f", row == 1 ? 0.3f : 0);
                if (row != 2)
                    continue;
                animator.Set("Shoot_b", true);
                // Has to follow Armed.Give, which set the pistol's own stance.
                if (HandWeapons.All[i] == HandWeapons.Pistol)
                    animator.Set("WeaponType_int", 1);
                animator.Set("Crouch_b", HandWeapons.All[i] == HandWeapons.RocketLauncher);
            }
        }
        Vehicles.Look(28, 4.6f);
    }
}
