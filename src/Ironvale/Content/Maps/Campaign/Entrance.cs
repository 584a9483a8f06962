using Ironvale.Engine.Graphics;
using Ironvale.Engine.Navigation;
using Ironvale.Engine.Physics;
using Ironvale.Match;

namespace Ironvale.Content.Maps.Campaign;

/// <summary>
/// Finds places where enemies can appear in the middle of a level without being seen: outside the screen or behind a house.
/// </summary>
internal static class Entrance
{
    // The distance between two rings of places around the enemy's post, in metres.
    private const float Stride = 4;

    // The radius of the largest ring, and the greatest distance of a house that hides a place, both in metres.
    private const float Farthest = 72;

    // The number of places on each ring.
    private const int Directions = 16;

    // The distance beyond the edge of the screen at which a vehicle is invisible, half the width of a vehicle, and its whole
    // height, in metres.
    private const float Margin = 3;
    private const float Girth = 1.8f;
    private const float Height = 2.5f;

    // A place within this distance of the player, in metres, doesn't count as hidden.
    private const float Nearest = 12;

    private static readonly NavigationPath Way = new();

    /// <summary>
    /// Returns the place where an enemy can appear: its post, which it will guard, if the player can't see that; otherwise the
    /// nearest hidden place with a short way to the post. If there is none, returns the post or the nearest place that the player
    /// sees. No vehicle stands at any of these places.
    /// </summary>
    public static Vector3 Find(Vector3 post)
    {
        Vector3? seen = null;
        if (!FirmGround.HasVehicle(post))
        {
            if (IsHidden(post))
                return post;
            seen = post;
        }
        for (var away = Stride; away <= Farthest; away += Stride)
        {
            for (var i = 0; i < Directions; i++)
            {
                var (sine, cosine) = MathF.SinCos(i * MathF.Tau / Directions);
                var wanted = post + new Vector3(sine, 0, cosine) * away;
                if (!NavigationMesh.Current.FindNearest(wanted, Stride, out var place, Girth) || FirmGround.HasVehicle(place))
                    continue;
                var isHidden = IsHidden(place);
                if ((!isHidden && seen is not null)
                    || NavigationMesh.Current.FindPath(place, post, Way, radius: Girth) != PathStatus.Complete
                    || Way.Length >= away * 2 + Stride)
                    continue;
                if (isHidden)
                    return place;
                seen = place;
            }
        }
        return seen ?? post;
    }

    private static bool IsHidden(Vector3 place)
    {
        if (GameManager.s_Tanks.Exists(tank =>
            tank is { isHumanPlayer: true, IsAlive: true } && Vector3.Distance(tank.m_Instance.Position, place) < Nearest))
            return false;
        return Camera.Main is not { } camera || !camera.Shows(place, Margin) || IsCovered(place, camera.Object);
    }

    private static bool IsCovered(Vector3 place, SceneObject eye)
    {
        var top = place + Vector3.UnitY * Height;
        for (var side = -1; side <= 1; side++)
        {
            if (!Probe.Ray(top + eye.Right * (side * Girth), -eye.Forward, Farthest, GameLayers.Scenery, out _, triggers: false))
                return false;
        }
        return true;
    }
}
