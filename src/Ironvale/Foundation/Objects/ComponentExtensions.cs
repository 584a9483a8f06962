/*
 * Forwards to the component's object, so all components on one object get the same result.
 */
namespace Ironvale.Foundation;

/// <summary>The methods of <see cref="SceneObjectExtensions"/> for a component's object.</summary>
public static class ComponentExtensions
{
    public static string GetHierarchyStringBottomUp(this Component component) => component.Object.GetHierarchyStringBottomUp();

    public static string GetHierarchyStringTopDown(this Component component) => component.Object.GetHierarchyStringTopDown();

    /// <summary>
    /// Leaves out components on the object itself, this one included, because the search starts at
    /// its children.
    /// </summary>
    public static List<T> GetComponentsInChildrenNoRoot<T>(this Component component) where T : class =>
        component.Object.GetComponentsInChildrenNoRoot<T>();
}
