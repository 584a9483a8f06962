using Ironvale.Combat.Control;
using Ironvale.Combat.Items;
using Ironvale.Combat.Vehicles;
using Ironvale.Engine.Multiplayer;
using Ironvale.Engine.Pooling;
using Ironvale.Engine.UI;
using Ironvale.Match;
using Ironvale.Profile.Catalogue;
using Ironvale.UI.Hud;

namespace Ironvale.Tutorial;

/// <summary>Asks the player to find the enemy, which stands far away and waits.</summary>
public sealed class tutorialMove4 : TutorialMoveBase
{
    private const float k_distance = 45;

    // The metres that the player must at least drive towards the enemy before it counts as found.
    private const float k_way = 10;
    private const double k_arrowSeconds = 20;

    /// <summary>
    /// The arrow to the small pointer at the edge of the screen that the game shows for an enemy outside the picture; inactive at
    /// first.
    /// </summary>
    public UITutorialArrow m_UITutorialArrow { get; set; } = null!;

    /// <summary>The camera, which knows how far apart two tanks can be and still be in the picture.</summary>
    public CameraControl m_CameraControl => GameManager.Instance!.m_CameraControl!;

    /// <summary>The side of a pointer on which there is room for an arrow.</summary>
    /// <param name="angle">The pointer's angle: it points up at 0 and to the left at 90.</param>
    /// <param name="now">The side on which the arrow is now.</param>
    public static AlingEnhum SideOf(float angle, AlingEnhum now) => ((angle % 360 + 360) % 360) switch
    {
        <= 45 or > 315 => AlingEnhum.bottom,
        <= 135 => AlingEnhum.rigth,
        // Deliberately 255 instead of 225: the arrow stays above the pointer a little longer.
        <= 255 => AlingEnhum.top,
        < 315 => AlingEnhum.left,
        _ => now,
    };

    protected override void OnEnabled()
    {
        if (Enemy is null)
            PlaceEnemy();
        LentEquipment.Lend(GameConsts.k_INC_SeekEnemy);
        StartRoutine(PointAtPointer());
        var near = MathF.Min(m_CameraControl.maxDistanceTargets, DistanceToEnemy() - k_way);
        NextWhen(() => DistanceToEnemy() <= near && EnemyFinder.IsInPicture(Enemy!.m_Instance));
    }

    private static float DistanceToEnemy() => Enemy is { } enemy && Own is { } own
        ? Vector3.Distance(own.m_Instance.Position, enemy.m_Instance.Position)
        : float.PositiveInfinity;

    /// <summary>Places the enemy, outside the picture if possible.</summary>
    private void PlaceEnemy()
    {
        var places = SpawnManager.Instance!;
        var index = places.GetRandomEmptySpawnPointIndexFar(
            Own!.m_Instance.Position, MathF.Max(k_distance, m_CameraControl.maxDistanceTargets + k_way));
        var place = places.GetSpawnPointTransformByIndex(Math.Max((int)index, 0))!;
        var vehicle = TankLibrary.GetRandomVehicle();
        var tank = Pool.Require(GameConsts.PoolName).Take(vehicle.GameObjectPrefab!, place.Position, place.Rotation);
        tank.Require<LandVehicle>().vehicleID = vehicle.id;
        tank.Require<NetObject>().OwnerHasAuthority = false;
        // The enemy never has the player's own colour, so that it doesn't look like a friend.
        var enemy = PlayerCard.OfBot("Player 2", PlayerPalette.ForBot([PlayerPalette.Blue]));
        GameManager.AddTank(tank, playerNumber: 1, enemy, enable: true, enableControls: true, showPatentDecal: false);
        NetServer.Spawn(tank);
        // Only this device shows this name. That is enough, because the training has no other players.
        tank.Require<PlayerIdentity>().ShownName = Strings.GetValue("Training.Enemy");
    }

    private IEnumerator<Wait?> PointAtPointer()
    {
        var interval = Wait.Seconds(k_interval);
        OffScreendIndicator? pointer;
        while ((pointer = UIInfoGame.Instance?.listOffScreendIndicator.ElementAtOrDefault(1).Alive()) is null)
            yield return interval;
        var rect = pointer.Object.Require<UiRect>();
        m_UITutorialArrow.rectTransformLink = rect;
        m_UITutorialArrow.alingArrow = SideOf(rect.Angle, m_UITutorialArrow.alingArrow);
        m_UITutorialArrow.Object.Active = true;
        for (var since = Clock.GameTime; !Clock.HasPassed(since, k_arrowSeconds) && pointer.IsAlive();)
        {
            m_UITutorialArrow.alingArrow = SideOf(rect.Angle, m_UITutorialArrow.alingArrow);
            yield return interval;
        }
        m_UITutorialArrow.Object.Active = false;
    }
}
