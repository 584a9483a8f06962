using Ironvale.Combat.Mines;
using Ironvale.Engine.Navigation;

namespace Ironvale.Match.Objectives;

/// <summary>
/// The navigation mesh for the signs that lead the player. Ways on it go around walls that still stand and around the mines of
/// the level. The mesh for other units also has holes where tanks stand, so a way on it would make detours around the player's
/// own tank and the enemies.
/// </summary>
internal static class WayGround
{
    /// <summary>Half the width of a tank in metres.</summary>
    public const float Girth = 1.8f;

    // The distance in metres at which a mine reacts to a vehicle.
    private const float k_MineRange = 2.4f;
    private const float k_MineHeight = 3;

    private static readonly HashSet<Vector3> s_places = [];
    private static readonly Dictionary<Vector3, NavigationShape> s_mines = [];
    private static NavigationMesh? s_mesh;
    private static NavigationMesh? s_source;

    static WayGround() => GameLoop.Resetting += static () => s_mesh = s_source = null;

    /// <summary>The ground as it is now. The first call for a map takes about a tenth of a second.</summary>
    public static NavigationMesh Mesh
    {
        get
        {
            if (s_mesh is null || s_source != NavigationMesh.Current)
            {
                s_source = NavigationMesh.Current;
                s_mesh = s_source.WithoutObstacles(Girth);
                s_mines.Clear();
            }
            BlockMines(s_mesh);
            s_mesh.Update();
            return s_mesh;
        }
    }

    /// <summary>Blocks the ground around each mine of the level, and frees it when the mine is gone.</summary>
    private static void BlockMines(NavigationMesh mesh)
    {
        s_places.Clear();
        foreach (var mine in MineActivation.s_List)
        {
            // Mines that a vehicle has laid have an owner.
            if (!mine.m_Explosion.owner.IsAlive())
                s_places.Add(mine.Position);
        }
        foreach (var (place, shape) in s_mines)
        {
            if (!s_places.Contains(place))
            {
                mesh.Remove(shape);
                s_mines.Remove(place);
            }
        }
        foreach (var place in s_places)
        {
            if (s_mines.ContainsKey(place))
                continue;
            s_mines[place] = NavigationShape.Column(place, k_MineRange, k_MineHeight);
            mesh.Add(s_mines[place]);
        }
    }
}
