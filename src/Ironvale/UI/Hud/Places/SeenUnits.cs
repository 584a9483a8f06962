using Ironvale.Combat.Damage;
using Ironvale.Combat.Mines;
using Ironvale.Engine.Graphics;
using Ironvale.Engine.UI;
using Ironvale.Infantry;
using Ironvale.Match;

namespace Ironvale.UI.Hud;

/// <summary>
/// Finds out which units of the battle an area of the screen covers. All areas are in pixels from the lower left corner.
/// </summary>
public static class SeenUnits
{
    // The metres around the middle of the player's tank that must stay visible, with its health bar and name above.
    private const float k_ownRoom = 4.5f;

    // The corresponding distances for other vehicles, and for soldiers, mines and other small things. Their names have places of
    // their own.
    private const float k_room = 2.4f;
    private const float k_smallRoom = 1.4f;

    // Those for enemies behind a plate. They are larger for vehicles, so that the plate fades before an enemy is behind it.
    private const float k_enemysRoom = 3.4f;
    private const float k_soldiersRoom = 1.2f;

    /// <summary>Whether the tank of this device's player, with its health bar and name, is in an area.</summary>
    public static bool IsOwnTankIn(Rect area)
    {
        foreach (var tank in GameManager.s_Tanks)
        {
            if (tank is { IsAlive: true, m_PlayerIdentity.IsLocalPlayer: true, m_Instance.ActiveInTree: true }
                && IsIn(area, tank.m_Instance.Position, k_ownRoom))
                return true;
        }
        return false;
    }

    /// <summary>Whether a living enemy of this device's player is in an area.</summary>
    public static bool IsEnemyIn(Rect area)
    {
        if (GameManager.OwnTank is not { } own)
            return false;
        foreach (var unit in GameManager.s_EntityInPlay)
        {
            if (IsIn(area, unit.Position, unit.Get<Soldier>() is null ? k_enemysRoom : k_soldiersRoom)
                && unit.Get<HealthCustom>()?.IsDeath() == false && GameManager.AreOpponents(own.m_Instance, unit))
                return true;
        }
        return false;
    }

    /// <summary>Whether the hull of a player's or bot's living tank is in an area.</summary>
    /// <param name="area">The area.</param>
    /// <param name="except">A tank that doesn't count.</param>
    public static bool IsHullIn(Rect area, SceneObject? except)
    {
        const float hull = 1.8f;
        foreach (var tank in GameManager.s_Tanks)
        {
            if (tank is { IsAlive: true, m_Instance.ActiveInTree: true } && tank.m_Instance != except
                && IsIn(area, tank.m_Instance.Position, hull))
                return true;
        }
        return false;
    }

    /// <summary>Whether any living unit or any mine is in an area.</summary>
    public static bool IsAnyIn(Rect area) => IsOwnTankIn(area)
        || GameManager.s_Vehicles.Exists(vehicle => IsLivingIn(area, vehicle, k_room))
        || GameManager.s_EntityInPlay.Exists(unit => IsLivingIn(area, unit, k_smallRoom))
        || MineActivation.s_List.Exists(mine => mine.Object.ActiveInTree && IsIn(area, mine.Position, k_smallRoom));

    /// <summary>Whether a thing is in an area.</summary>
    /// <param name="area">The area.</param>
    /// <param name="place">The thing's position in the battle.</param>
    /// <param name="metres">The space around its middle, in metres.</param>
    public static bool IsIn(Rect area, Vector3 place, float metres) =>
        Camera.Main is { } camera && area.Overlaps(AreaOf(place, metres, camera));

    /// <summary>The area that a thing covers, with some space above it.</summary>
    public static Rect AreaOf(Vector3 place, float metres, Camera camera)
    {
        var middle = camera.WorldToScreen(place);
        var room = metres * Window.Height / (2 * camera.HalfHeight);
        return new Rect(middle.X - room, middle.Y - room / 2, 2 * room, 1.5f * room);
    }

    private static bool IsLivingIn(Rect area, SceneObject unit, float room) =>
        unit.ActiveInTree && unit.Get<HealthCustom>()?.IsDeath() == false && IsIn(area, unit.Position, room);
}
