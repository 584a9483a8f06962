using Ironvale.Combat.Control;
using Ironvale.Match;
using Ironvale.Online;

namespace Ironvale.Gallery.Exhibits.Panels;

/// <summary>
/// A match on one map, where all enemies have come to the player at the same moment, on an open place beside a road. It shows
/// whether vehicles, roads and names can be told apart there.
/// </summary>
public abstract class CrowdedBattle(string scene, float x, float z) : BattleWithBots
{
    // Above the land of all maps at these places, so that nobody appears inside a slope.
    private const float Height = 2.4f;

    public override string About => $"many enemies around the player on the map {scene}";

    public override float SecondsBeforePicture => 10.9f;

    protected override void Begin() => LobbyManager.Instance!.PlayAgainstBots(scene, 0);

    protected override void Continue()
    {
        var own = GameManager.OwnTank!.m_Instance;
        own.Position = new Vector3(x, Height, z);
        var others = GameManager.s_Tanks.Where(tank => tank.m_Instance != own).ToList();
        for (var i = 0; i < others.Count; i++)
        {
            var (sine, cosine) = MathF.SinCos(i * MathF.Tau / others.Count);
            others[i].m_Instance.Position = own.Position + new Vector3(sine, 0, cosine) * (9 + i % 3 * 3);
        }
        Scenes.FindFirst<CameraControl>()!.SetStartPositionAndSize();
    }
}

public sealed class CrowdInLanternBay() : CrowdedBattle("LanternBay", -9, 28);

public sealed class CrowdInCopperGulch() : CrowdedBattle("CopperGulch", 14, -8);

public sealed class CrowdInFrostmere() : CrowdedBattle("Frostmere", 34, 6);

public sealed class CrowdInEmberworks() : CrowdedBattle("Emberworks", -22, -30);
