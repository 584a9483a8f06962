/*
 * Surrounds a player's tank with enemies at growing distances and gives it a radar, a satellite
 * and a compass. The artefacts get the tank as leader first; Switch then shows the panels of the
 * detectors, since no match is running that would do it.
 */
using Ironvale.Combat.Vehicles;
using Ironvale.Content.Items;
using Ironvale.Content.Models;
using Ironvale.UI.Hud;

namespace Ironvale.Gallery.Exhibits;

/// <summary>The display of a player who has equipped everything that shows enemies.</summary>
public class Detectors : Exhibit
{
    public override string About => "radar, satellite and compass";

    public override float SecondsBeforePicture => 9;

    public override void Show()
    {
        Battlefield.Begin(9);
        var owner = Battlefield.AddTank(Badger.Model, Vector3.Zero, 60, 0x2F8BFF);
        // The enemies wind outwards, 77 degrees and 7 units apart: the first is 16 from the owner,
        // the last 58. The detectors thus have targets in many directions and ranges.
        for (var i = 0; i < 7; i++)
            Battlefield.AddTank(
                Lynx.Model, Vector3.Transform(new(0, 0, 16 + i * 7), Rotations.FromEuler(0, i * 77, 0)), 0, 0xE0523C);
        Battlefield.Place(PickupTemplates.Ammunition, new(9, 0, 18), 0);
        foreach (var artefact in new[] { Content.Panels.Detectors.Radar, Content.Panels.Detectors.Satelite, Compass.Template })
            artefact.Make().Require<IOwner>().SetLeader(owner);
        new SceneObject("Switch").Add<Switch>();
    }

    /// <summary>Switches the detectors on. In a match, the display does that.</summary>
    private sealed class Switch : Component
    {
        protected override void OnFirstFrame() => StartRoutine(SwitchOn());

        private static IEnumerator<Wait?> SwitchOn()
        {
            // Waits one frame before the search, so the panels are not shown within the first
            // frame of this component.
            yield return null;
            // Inactive objects are included, because a detector that is still switched off must be
            // found too.
            foreach (var detector in Scenes.FindAll<DetectorSystem>(includeInactive: true))
                detector.HUDPanelOnShow();
        }
    }
}
