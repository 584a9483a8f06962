namespace Ironvale.Foundation;

public static class SceneObjectExtensions
{
    /// <summary>Such as "Gun.Turret.Tank".</summary>
    public static string GetHierarchyStringBottomUp(this SceneObject what) =>
        what.Parent is { } parent ? $"{what.Name}.{parent.GetHierarchyStringBottomUp()}" : what.Name;

    /// <summary>Such as "Tank.Turret.Gun".</summary>
    public static string GetHierarchyStringTopDown(this SceneObject what) =>
        what.Parent is { } parent ? $"{parent.GetHierarchyStringTopDown()}.{what.Name}" : what.Name;

    /// <summary>Active components of a class or interface below the object, but not on it.</summary>
    public static List<T> GetComponentsInChildrenNoRoot<T>(this SceneObject what) where T : class
    {
        var found = new List<T>();
        foreach (var child in what.Children)
            child.GetAllInTree(found);
        return found;
    }
}
