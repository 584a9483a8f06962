/*
 * Shows how the match's display looks with enemies behind it. PutEnemies gives living enemies a
 * component that moves them, frame by frame, to the point on the battlefield which the camera sees
 * behind a given plate. The exhibits start a suitable match and name the plates.
 */
using Ironvale.Combat.Damage;
using Ironvale.Combat.Items;
using Ironvale.Engine.Physics;
using Ironvale.Engine.UI;
using Ironvale.Match;
using Ironvale.Online;
using Ironvale.UI.Hud;

namespace Ironvale.Gallery.Exhibits.Panels;

/// <summary>Keeps its vehicle behind a part of the match's display, at the height of the player's tank.</summary>
public sealed class BehindPlate : Component
{
    public UiRect Plate { get; set; } = null!;

    /// <summary>Puts an enemy of the player behind each of these parts of the display.</summary>
    public static void PutEnemies(params UiRect[] plates)
    {
        var own = GameManager.OwnTank!.m_Instance;
        // A vehicle without health yields null here, which isn't equal to false, so it is left out
        // like a destroyed one.
        var enemies = GameManager.s_Vehicles.FindAll(one =>
            one.ActiveInTree && one.Get<HealthCustom>()?.IsDeath() == false && GameManager.AreOpponents(own, one));
        // Zip stops at the shorter list: with fewer enemies than plates, the last plates stay
        // empty.
        foreach (var (enemy, plate) in enemies.Zip(plates))
        {
            // Physics must not move the vehicle, since OnFrame sets its position.
            enemy.Require<Body>().IsKinematic = true;
            enemy.Add(new BehindPlate { Plate = plate });
        }
    }

    protected override void OnFrame()
    {
        // Follows the line of sight through the plate's centre down to the height of the player's
        // tank. From height 30 with a direction of -0.5 down to height 0, that is (0 - 30) / -0.5
        // = 60 units. A level line of sight would divide by zero.
        var line = Camera.Main!.ScreenToRay(Plate.ScreenArea.Centre);
        Position = line.Origin
            + line.Direction * ((GameManager.OwnTank!.m_Instance.Position.Y - line.Origin.Y) / line.Direction.Y);
    }
}

public sealed class EnemiesBehindScore : BattleWithBots
{
    public override string About => "enemies behind the score of a team match and behind the button for equipment";

    protected override void Begin() => LobbyManager.Instance!.PlayAgainstBots(
        "ProvingGround", GameSettings.Instance!.modeList.GetIndexModesByID("TeamDeathmatch"));

    protected override void Continue()
    {
        GameManager.OwnTank!.m_Instance.Position = new Vector3(0, 0.5f, 0);
        var hud = HUDPanel.Instance!;
        hud.UpdateMines(0, ArtefactLibrary.Instance!.GetDataForId(ArtefactType.TankMine), 12);
        BehindPlate.PutEnemies(hud.m_PanelScore, hud.m_im_SecondaryWeapon.Rect);
    }
}

public sealed class EnemyBehindGoals() : LevelStage("FIRST_LIGHT", 0)
{
    public override string About => "an enemy behind the goals of a level";

    protected override void Continue() => BehindPlate.PutEnemies(Scenes.FindFirst<UIMission>()!.m_Plate);
}
