using Ironvale.Combat.Damage;

namespace Ironvale.Combat.Control;

/// <summary>The lists of units that the camera can show.</summary>
public partial class CameraControl
{
    static CameraControl() => GameLoop.Resetting += static () =>
    {
        s_Targets.Clear();
        s_LocalPlayes.Clear();
        s_Story.Clear();
        ShowsOpening = false;
    };

    /// <summary>All units that the camera may show, including the vehicles of this device's players.</summary>
    public static List<IHealth> s_Targets { get; } = [];

    /// <summary>The vehicles of this device's players, or those that these players watch.</summary>
    public static List<IHealth> s_LocalPlayes { get; } = [];

    /// <summary>
    /// While this list has entries, the camera shows only them, such as a wreck and the vehicle that destroyed it. The first
    /// entry is the most important one.
    /// </summary>
    public static List<SceneObject> s_Story { get; } = [];

    /// <summary>
    /// Whether a level's opening shows another place, or the camera is on its way from there to the player. While it is true, the
    /// match's display hides the tasks, the points, the equipment button, and the arrows to tanks and goals.
    /// </summary>
    public static bool ShowsOpening { get; set; }

    public static void addTarget(IHealth target) => Add(s_Targets, target);

    public static bool removeTarget(IHealth target) => s_Targets.Remove(target);

    public static void clearTarget() => s_Targets.Clear();

    public static void addLocalPlayer(IHealth player) => Add(s_LocalPlayes, player);

    public static bool removeLocalPlayer(IHealth player) => s_LocalPlayes.Remove(player);

    public static void clearLocalPlayer() => s_LocalPlayes.Clear();

    private static void Add(List<IHealth> list, IHealth one)
    {
        if (!list.Contains(one))
            list.Add(one);
    }
}
