/*
 * Makes the method calls that clips contain, after the layers have advanced, even in frames in
 * which the bones keep their pose. The span that each layer has passed is compared with its clip's
 * call times, and a due method is invoked on the object's components that have it.
 */
using System.Reflection;

namespace Ironvale.Engine.Animation;

public sealed partial class Animator
{
    private static readonly Dictionary<(Type, string), MethodInvoker?> Receivers = [];

    private void MakeCalls()
    {
        // A called method may set another graph, which replaces this list.
        var all = players;
        foreach (var player in all)
        {
            if (player.Passed is { Clip: { Calls.Count: > 0 } clip } passed && IsRunning)
                MakeCalls(clip, passed.From, passed.To);
        }
    }

    private void MakeCalls(Clip clip, double from, double to)
    {
        foreach (var (time, method) in clip.Calls)
        {
            // A call at the clip's very end is made slightly earlier, because a change of state may come before the end.
            var moment = Math.Min(time / clip.Length, 0.999);
            // In a loop the moment moves to its first occurrence at or after the span's start:
            // 0.25 with a start of 2.9 becomes 3.25, which is due if the span ends at 3.3.
            if (clip.Loops)
                moment += Math.Ceiling(from - moment);
            if (moment >= from && moment < to)
                Call(method);
        }
    }

    private void Call(string method)
    {
        var isReceived = false;
        // Count and IsRunning are read again at each step, since a called method may change the
        // components or disable the animator.
        for (var i = 0; i < Object.Components.Count && IsRunning; i++)
        {
            var component = Object.Components[i];
            if (Receiver(component.GetType(), method) is not { } receiver)
                continue;
            isReceived = true;
            Guard.Call((receiver, component), static call => call.receiver.Invoke(call.component));
        }
        if (!isReceived && IsRunning)
            Log.Warning($"The animation {graph} calls {method}, but no component of {Name} has such a method.");
    }

    private static MethodInvoker? Receiver(Type type, string method)
    {
        if (!Receivers.TryGetValue((type, method), out var receiver))
        {
            var found = type.GetMethod(method, BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic, []);
            // Null is stored too, so a type without the method is searched only once.
            Receivers[(type, method)] = receiver = found is null ? null : MethodInvoker.Create(found);
        }
        return receiver;
    }
}
