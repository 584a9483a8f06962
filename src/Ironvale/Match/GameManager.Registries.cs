namespace Ironvale.Match;

/// <summary>Through these lists all parts of a match find each other. What is listed takes itself out when it is destroyed.</summary>
public sealed partial class GameManager
{
    /// <summary>The tanks of all players, bots included. Only <see cref="RemoveTank"/> takes one out.</summary>
    public static List<TankManager> s_Tanks { get; } = [];

    /// <summary>Land vehicles, helicopters and jets.</summary>
    public static List<SceneObject> s_Vehicles { get; } = [];

    /// <summary>Everything that can be a target.</summary>
    public static List<SceneObject> s_EntityGame { get; } = [];

    public static TankManager? FindTankByInstance(SceneObject? tank) => s_Tanks.Find(record => record.m_Instance == tank);

    public static void RemoveTank(SceneObject tank) => throw new NotImplementedException();
}
