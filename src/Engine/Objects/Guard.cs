namespace Ironvale.Engine.Objects;

/// <summary>Calls into code that may throw: the exception is logged and the caller goes on.</summary>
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

    /// <summary>For hooks, which are called some thousand times a second: generic code is slower.</summary>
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

    /// <summary>Takes the argument apart from the action, so that a static lambda allocates nothing.</summary>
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
