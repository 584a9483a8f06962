using Ironvale.Combat.Control;
using Ironvale.Combat.Damage;
using Ironvale.Combat.Weapons;
using Ironvale.Match;
using Ironvale.Profile.Catalogue;

namespace Ironvale.UI.Hud;

/// <summary>Who did it, and with what: the shot's way stays in the dusk, with the killer's name at its other end.</summary>
public sealed partial class OwnMoments
{
    private const float k_plateDelay = 0.6f;

    // Then whoever doesn't come back sees how the others fare.
    private const float k_storySeconds = 8;

    // For as long a killer's name stays who dies himself meanwhile.
    private const float k_readSeconds = 3;

    private readonly List<SceneObject> m_traces = [];
    private OwnTankMark? m_killerMark;

    // Where the killer is, or was when he died himself.
    private SceneObject? m_killerPlace;
    private SceneObject? m_killer;
    private SceneObject? m_way;
    private Routine? m_story;
    private double m_diedAt;

    /// <summary>The way of the deadly shot.</summary>
    public Template m_Way { get; set; } = null!;

    /// <summary>Floats over the killer.</summary>
    public Template m_KillerPlate { get; set; } = null!;

    /// <summary>Lies around the tank on the side from which it was hit.</summary>
    public Template m_HitSide { get; set; } = null!;

    /// <summary>Opens around the tank as it comes back.</summary>
    public Template m_ReturnRing { get; set; } = null!;

    private static bool IsRoundOn => GameManager.Instance is { state: GameState.Playing };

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
        m_diedAt = Clock.GameTime;
        m_killer = killer;
        if (killer.IsAlive())
            m_traces.Add(m_killerPlace = new SceneObject("Killer's place") { Position = killer.Position });
        TellStory(tank, killer);
        if (killer.IsAlive())
            m_traces.Add(m_way = m_Way.Place(tank.Position, prepare: way => way.Require<DeadlyWay>().From = m_killerPlace));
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
        EndStory();
        m_pain = MathF.Min(m_pain, pain);
        ForgetKiller();
    }

    private void ForgetKiller()
    {
        m_killerMark.Alive()?.Highlight = null;
        m_killerMark = null;
        foreach (var trace in m_traces)
            trace.Alive()?.Destroy();
        m_traces.Clear();
    }

    /// <summary>Keeps the wreck and the killer in the picture, unless somebody beside the player still fights.</summary>
    private void TellStory(SceneObject tank, SceneObject? killer)
    {
        m_story = StartRoutine(CoroutineUtil.CoExecuteAction(Wait.Seconds(k_storySeconds), () =>
        {
            CameraControl.s_Story.Clear();
            m_way.Alive()?.Destroy();
        }));
        if (GameManager.s_Tanks.Exists(other =>
            other is { IsAlive: true, m_PlayerIdentity.IsLocalPlayer: true } && other.m_Instance != tank))
            return;
        CameraControl.s_Story.Add(tank);
        if (killer.IsAlive())
            CameraControl.s_Story.Add(m_killerPlace!);
    }

    private void EndStory()
    {
        m_story?.Stop();
        CameraControl.s_Story.Clear();
    }

    private void NameKiller(SceneObject tank, SceneObject? killer, Weapon weapon)
    {
        // He may be back already, or the round over.
        if (!m_isDusk || !IsRoundOn)
            return;
        var at = m_killerPlace.Alive() ?? tank;
        var plate = m_KillerPlate.Place(at.Position, parent: at);
        m_traces.Add(plate);
        var who = killer.Alive()?.Get<PlayerIdentity>();
        var rank = UpgradeLibrary.patents.ElementAtOrDefault((who?.patent ?? 0) - 1);
        var named = plate.Require<KillerPlate>();
        named.Victim = tank;
        named.Show(Strings.NameOf(who?.m_PlayerName.Value ?? ""), rank, weapon);
        m_killerMark = killer.Alive()?.GetInTree<OwnTankMark>();
        m_killerMark?.Highlight = KillerPlate.Colour;
    }

    /// <summary>Nothing tells of a killer who is dead himself, once his name has been read, nor of any after the round.</summary>
    private void LetKillerGo()
    {
        if (m_traces.Count == 0)
            return;
        var lives = m_killer.Alive() is { ActiveInTree: true } killer && killer.Get<IHealth>()?.IsDeath() != true;
        if (!IsRoundOn || (!lives && Clock.HasPassed(m_diedAt, k_readSeconds)))
            ForgetKiller();
        else if (lives)
            m_killerPlace.Alive()?.Position = m_killer!.Position;
        else
            // He may be back elsewhere soon.
            m_killer = null;
    }

    private void PointAt(SceneObject tank, Vector3 enemy)
    {
        var towards = enemy - tank.Position;
        var angle = MathF.Atan2(towards.X, towards.Z) / Rotations.ToRadians;
        m_HitSide.Place(tank.Position, Rotations.FromEuler(0, angle, 0));
    }
}
