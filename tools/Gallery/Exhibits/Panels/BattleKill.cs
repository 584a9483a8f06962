using Ironvale.Combat.Control;
using Ironvale.Combat.Weapons;
using Ironvale.Match;

namespace Ironvale.Gallery.Exhibits.Panels;

/// <summary>The player has destroyed a tank by the canal, and another enemy comes.</summary>
public sealed class BattleKill : BattleMoments
{
    private static readonly Vector3 s_place = new(-17, 0, 19);

    public override float SecondsBeforePicture => 10.2f;

    public override string About => "a tank that the player destroys, and the coins for it";

    protected override void Begin()
    {
        var settings = GameSettings.Instance!;
        settings.multiPlayerMapList = new SceneScripObjectList(
            settings.multiPlayerMapList.itemList.FindAll(static map => map.sceneName is "LanternBay" or "RANDOM"));
        base.Begin();
    }

    protected override void Continue()
    {
        var others = GameManager.s_Tanks.Where(static tank => tank != Own)
            .OrderByDescending(static tank => tank.m_Health!.startingHealth).ToList();
        foreach (var other in others.Skip(2))
            other.m_Instance.Active = false;
        CameraControl.clearTarget();
        CameraControl.addTarget(Own.m_Health!);
        Put(Own, new(0, 0, 0), 115);
        Put(others[0], new(6.5f, 0, -4.5f), 200);
        Put(others[1], new(15, 0, -5.5f), 290);
        Scenes.FindFirst<CameraControl>()!.SetStartPositionAndSize();
        others[0].m_Health!.TakeDamage(500, Own.m_Instance, Weapon.TankShell);
    }

    private static void Put(TankManager tank, Vector3 at, float turn)
    {
        tank.m_Instance.Position = s_place + at + Vector3.UnitY;
        tank.m_Instance.Rotation = Rotations.FromEuler(0, turn, 0);
    }
}
