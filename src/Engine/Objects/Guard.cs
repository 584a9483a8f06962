namespace Ironvale.Engine.Objects;

/// <summary>Calls code that may throw. Exceptions are logged and not passed on.</summary>
public static class Guard
{
    public static void Call(Action action)
    {
        try
        {
            action();
        }
        catch (Exception e)
        {
            Log.Exception(e, action.Target);
        }
    }

    /// <summary>
    /// For callbacks of components, such as OnFrame, which are called thousands of times a second. The generic overload is
    /// slower.
    /// </summary>
    public static void Call(Component component, Action<Component> hook)
    {
        try
        {
            hook(component);
        }
        catch (Exception e)
        {
            Log.Exception(e, component);
        }
    }

    /// <summary>Passes an argument to the action, so that a static lambda can be used, which allocates nothing.</summary>
    public static void Call<T>(T argument, Action<T> action)
    {
        try
        {
            action(argument);
        }
        catch (Exception e)
        {
            Log.Exception(e, argument);
        }
    }
}
