using Ironvale.Combat.Weapons;
using Ironvale.Engine.Graphics;
using Ironvale.Match;
using Ironvale.Profile.Catalogue;

namespace Ironvale.UI.Hud;

/// <summary>Who did it, and with what: the shot's way stays in the dusk, with the killer's name at its other end.</summary>
public sealed partial class OwnMoments
{
    private const float k_plateDelay = 0.6f;

    private readonly List<SceneObject> m_traces = [];
    private OwnTankMark? m_killerMark;

    /// <summary>The way of the deadly shot.</summary>
    public Template m_Way { get; set; } = null!;

    /// <summary>Floats over the killer.</summary>
    public Template m_KillerPlate { get; set; } = null!;

    /// <summary>Lies around the tank on the side from which it was hit.</summary>
    public Template m_HitSide { get; set; } = null!;

    /// <summary>Opens around the tank as it comes back.</summary>
    public Template m_ReturnRing { get; set; } = null!;

    /// <param name="tank">The player's.</param>
    /// <param name="killer">Null when nobody else did it.</param>
    /// <param name="weapon">With what.</param>
    public void Die(SceneObject tank, SceneObject? killer, Weapon weapon)
    {
        LetDayReturn(0);
        m_pain = 1;
        m_isDusk = true;
        Jolt(0.6f);
        AudioManager.PlaySoundUI(m_DeathClip);
        if (killer.IsAlive())
            m_traces.Add(m_Way.Place(tank.Position, prepare: way => way.Require<DeadlyWay>().From = killer));
        StartRoutine(CoroutineUtil.CoExecuteAction(Wait.Seconds(k_plateDelay), () => NameKiller(tank, killer, weapon)));
    }

    /// <summary>The player is back.</summary>
    public void Return(SceneObject tank)
    {
        LetDayReturn(0.3f);
        AudioManager.PlaySoundUI(m_ReturnClip);
        m_ReturnRing.Place(tank.Position, parent: tank);
    }

    private void LetDayReturn(float pain)
    {
        m_isDusk = false;
        m_pain = MathF.Min(m_pain, pain);
        m_killerMark.Alive()?.Highlight = null;
        m_killerMark = null;
        foreach (var trace in m_traces)
            trace.Alive()?.Destroy();
        m_traces.Clear();
    }

    private void NameKiller(SceneObject tank, SceneObject? killer, Weapon weapon)
    {
        // He may be back already, or the match over.
        if (!m_isDusk)
            return;
        var at = killer.Alive() ?? tank;
        var plate = m_KillerPlate.Place(at.Position, parent: at);
        m_traces.Add(plate);
        var who = killer.Alive()?.Get<PlayerIdentity>();
        plate.Require<KillerPlate>().Show(
            who?.m_PlayerName.Value ?? "", UpgradeLibrary.patents.ElementAtOrDefault((who?.patent ?? 0) - 1), weapon);
        m_killerMark = killer.Alive()?.GetInTree<OwnTankMark>();
        m_killerMark?.Highlight = KillerPlate.Colour;
    }

    private void PointAt(SceneObject tank, Vector3 enemy)
    {
        var towards = enemy - tank.Position;
        var angle = MathF.Atan2(towards.X, towards.Z) / Rotations.ToRadians;
        m_HitSide.Place(tank.Position, Rotations.FromEuler(0, angle, 0));
    }
}
