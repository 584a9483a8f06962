using Ironvale.MasterServer.Core.Logging;

namespace Ironvale.Foundation;

public sealed partial class KvQueueRunner
{
    private static readonly List<Action<bool>> sFocusCallbackList = [];
    private static readonly List<Action<bool>> sPauseCallbackList = [];

    /// <summary>Raised once per second of game time, with the number of seconds since this component was created.</summary>
    public static event Action<long>? OnTick;

    public static long CurrentTick { get; private set; }

    /// <summary>Calls back with true when the program gains the focus, and with false when it loses it.</summary>
    public static void AddFocusCallback(Action<bool> callback) => AddOnce(sFocusCallbackList, callback);

    public static bool RemoveFocusCallback(Action<bool> callback) => sFocusCallbackList.Remove(callback);

    /// <summary>Calls back with true when the program is paused, and with false when it goes on.</summary>
    public static void AddPauseCallback(Action<bool> callback) => AddOnce(sPauseCallbackList, callback);

    public static bool RemovePauseCallback(Action<bool> callback) => sPauseCallbackList.Remove(callback);

    protected override void OnFocusChanged(bool focused) => Tell(sFocusCallbackList, focused, "focus");

    protected override void OnPauseChanged(bool paused) => Tell(sPauseCallbackList, paused, "pause");

    private static void AddOnce(List<Action<bool>> callbacks, Action<bool> callback)
    {
        if (!callbacks.Contains(callback))
            callbacks.Add(callback);
    }

    private static void Tell(List<Action<bool>> callbacks, bool flag, string notice)
    {
        foreach (var callback in callbacks)
        {
            try
            {
                callback(flag);
            }
            catch (Exception e)
            {
                Log.Exception(e, $"A listener to the program's {notice} failed");
            }
        }
    }

    private static IEnumerator<Wait?> Tick()
    {
        CurrentTick = 0;
        var second = Wait.Seconds(1);
        while (true)
        {
            yield return second;
            CurrentTick++;
            try
            {
                OnTick?.Invoke(CurrentTick);
            }
            catch (Exception e)
            {
                Logs.Error(e);
            }
        }
    }
}
