/*
 * Starts a bot match and arranges a scene in it: a sturdy player, a missile turret, a drone and a
 * helicopter that arrives early. Begin starts the match, and Continue changes it once the tanks
 * exist.
 */
using Ironvale.Combat.Damage;
using Ironvale.Combat.Items;
using Ironvale.Combat.Weapons;
using Ironvale.Content.Maps.Building;
using Ironvale.Engine.Input;
using Ironvale.Match;
using Ironvale.Online;

namespace Ironvale.Gallery.Exhibits.Panels;

/// <summary>A real match with a helicopter, where the player has placed a rocket launcher and a drone.</summary>
public sealed class VisitedBattle : BattleWithBots
{
    public override string About => "a match that a helicopter visits";

    public override float SecondsBeforePicture => 31;

    protected override void Begin() => LobbyManager.Instance!.PlayAgainstBots("CopperGulch", 0);

    protected override void Continue()
    {
        var own = GameManager.s_Tanks.Find(static tank => tank.isHumanPlayer)!.m_Instance;
        var health = own.Require<Health>();
        // Current and starting health are raised together, so the tank counts as unhurt.
        health.startingHealth = health.currentHealth = 2000;
        foreach (var kind in (ArtefactType[])[ArtefactType.TurretMissile, ArtefactType.Drone])
            own.Require<SecondaryWeapon>().Laucher(kind);
        InputFeed.Press(Key.D);
        var visitor = Scenes.FindFirst<Visitor>()!;
        // Added before Hurry, so that the helicopter is caught when it spawns and put 16 units
        // above the player, a little to the side.
        visitor.Spawner.onSpawn.Add(helicopter => helicopter.Position = own.Position + new Vector3(9, 16, 7));
        visitor.Hurry();
    }
}
