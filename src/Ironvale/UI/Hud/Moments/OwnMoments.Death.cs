using Ironvale.Combat.Control;
using Ironvale.Combat.Damage;
using Ironvale.Combat.Vehicles;
using Ironvale.Combat.Weapons;
using Ironvale.Infantry;
using Ironvale.Match;
using Ironvale.Net;
using Ironvale.Profile.Catalogue;

namespace Ironvale.UI.Hud;

/// <summary>Shows a destroyed player who the killer was: the way of the shot, with the killer's name at its beginning.</summary>
public sealed partial class OwnMoments
{
    private const float k_plateDelay = 0.6f;

    // The seconds for which the camera shows the killer. After that it shows the other tanks until the player's tank returns.
    private const float k_storySeconds = 8;

    // The seconds after the player's destruction for which the killer's name stays at least, even if the killer is destroyed too.
    private const float k_readSeconds = 3;

    // The greatest distance in metres at which guns and drones of players fire.
    private const float k_gunRange = 40;

    private readonly List<SceneObject> m_traces = [];
    private SideMark? m_killerMark;

    // An object at the position of the killer. If the killer is destroyed too, the object stays at the place where that happened.
    private SceneObject? m_killerPlace;
    private SceneObject? m_killer;
    private SceneObject? m_way;
    private Routine? m_story;
    private double m_diedAt;

    /// <summary>The template for the way of the deadly shot.</summary>
    public Template m_Way { get; set; } = null!;

    /// <summary>The template of the plate with the killer's name.</summary>
    public Template m_KillerPlate { get; set; } = null!;

    /// <summary>The template of the mark on the side from which the tank was hit.</summary>
    public Template m_HitSide { get; set; } = null!;

    /// <summary>The template of the ring that opens around the tank when it returns.</summary>
    public Template m_ReturnRing { get; set; } = null!;

    private static bool IsRoundOn => GameManager.Instance is { state: GameState.Playing };

    /// <param name="tank">The player's tank.</param>
    /// <param name="killer">The killer; null if there was none, or if it was the player.</param>
    /// <param name="weapon">The weapon that destroyed the tank.</param>
    public void Die(SceneObject tank, SceneObject? killer, Weapon weapon)
    {
        LetDayReturn(0);
        m_pain = 1;
        m_isDusk = true;
        Jolt(0.6f);
        AudioManager.PlaySoundUI(m_DeathClip);
        m_diedAt = Clock.GameTime;
        var peril = killer.Alive()?.Get<IPeril>();
        // The killer may be a part of the map, such as a train, instead of a tank. The camera doesn't show it, and its name
        // appears at the wreck of the player's tank.
        if (peril is not null)
            killer = null;
        // A gun that a player has placed goes on firing after that player's death. The wreck had nothing to do with it.
        var shooter = killer.Alive() is { } wreck && wreck.Get<IHealth>()?.IsDeath() == true
            ? FindGun(wreck, tank.Position)
            : killer;
        m_killer = shooter;
        if (shooter.IsAlive())
            m_traces.Add(m_killerPlace = new SceneObject("Killer's place") { Position = shooter.Position });
        TellStory(tank, shooter);
        if (shooter.IsAlive())
            m_traces.Add(m_way = m_Way.Place(tank.Position, prepare: way => way.Require<DeadlyWay>().From = m_killerPlace));
        StartRoutine(CoroutineUtil.CoExecuteAction(Wait.Seconds(k_plateDelay), () => NameKiller(tank, killer, peril, weapon)));
    }

    /// <summary>
    /// Returns the gun or drone of a player that is nearest to a place; null if there is none within its range.
    /// </summary>
    private static SceneObject? FindGun(SceneObject player, Vector3 place) => GameManager.s_EntityInPlay
        .Where(one => one.Get<IOwner>()?.owner == player && one.Get<Shooting>() is not null
            && Vector3.Distance(one.Position, place) < k_gunRange)
        .MinBy(one => Vector3.Distance(one.Position, place));

    /// <summary>Called when the player's tank has returned.</summary>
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

    /// <summary>
    /// Keeps the wreck and the killer in the camera's picture, unless another player of this device is still fighting.
    /// </summary>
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

    private void NameKiller(SceneObject tank, SceneObject? killer, IPeril? peril, Weapon weapon)
    {
        // The player may have returned already, or the round may be over.
        if (!m_isDusk || !IsRoundOn)
            return;
        var at = m_killerPlace.Alive() ?? tank;
        var plate = m_KillerPlate.Place(at.Position, parent: at);
        m_traces.Add(plate);
        // The vehicles of a level have no player's name and no rank.
        var who = killer.Alive()?.Get<PlayerIdentity>() is { ShownName.Length: > 0 } player ? player : null;
        var named = plate.Require<KillerPlate>();
        named.Victim = tank;
        named.Show(
            who?.ShownName ?? Strings.GetValue(peril?.nameKey ?? KindOf(killer, weapon)),
            who is null ? null : UpgradeLibrary.patents.ElementAtOrDefault(who.patent - 1), weapon);
        m_killerMark = killer.Alive()?.Get<SideMark>();
        m_killerMark?.Highlight = KillerPlate.Colour;
    }

    /// <summary>
    /// Returns the key of the text with the name of the unit's kind, or without a unit of what else destroyed the tank; empty if
    /// it has none.
    /// </summary>
    private static string KindOf(SceneObject? unit, Weapon weapon) =>
        !unit.IsAlive() ? weapon switch
        {
            _ when Util.isMine(weapon) => "Killer.Mine",
            Weapon.Barrel or Weapon.FuelTruck => "Killer.Fuel",
            Weapon.GreeSmokeGranade => "Killer.AirStrike",
            _ => "",
        }
        : unit.Get<LandVehicle>() is { } vehicle ? TankLibrary.GetTankDataForId(vehicle.vehicleID).name
        : unit.Get<Soldier>() is not null ? "Killer.Soldier"
        : unit.Get<TurretLeader>() is not null ? "Killer.GunPost"
        : unit.Get<Heli>() is not null ? "Killer.Helicopter"
        : "";

    /// <summary>
    /// Updates the killer's position. After the round, or when no killer is alive and the name was shown long enough, the name
    /// and the way of the shot disappear.
    /// </summary>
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
            // The killer may soon return at another place. The name must not move there.
            m_killer = null;
    }

    private void PointAt(SceneObject tank, Vector3 enemy)
    {
        var towards = enemy - tank.Position;
        var angle = MathF.Atan2(towards.X, towards.Z) / Rotations.ToRadians;
        m_HitSide.Place(tank.Position, Rotations.FromEuler(0, angle, 0));
    }
}
