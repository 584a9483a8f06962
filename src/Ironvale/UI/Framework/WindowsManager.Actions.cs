using Ironvale.Engine.UI;

namespace Ironvale.UI.Framework;

/// <summary>
/// Tells those who opened a panel how the player left it: backwards or forwards. Each action runs once. Leaving backwards also
/// forgets what waited for a way forwards.
/// </summary>
public sealed partial class WindowsManager
{
    private readonly Dictionary<UiRect, Queue<Action>> m_OnBackAction = [];
    private readonly Dictionary<UiRect, Queue<Action>> m_OnContinueAction = [];

    /// <summary>True while the player's own step back is carried out, for actions that mind the difference.</summary>
    public bool IsPressBackButton { get; private set; }

    /// <summary>Of the current panel; null when there is none.</summary>
    public Queue<Action>? OnBackAction => GetBackAction(currentPanel);

    public Queue<Action>? OnContinueAction => GetContinueAction(currentPanel);

    public Queue<Action>? GetBackAction(UiRect? panel) => QueueOf(m_OnBackAction, panel);

    public Queue<Action>? GetContinueAction(UiRect? panel) => QueueOf(m_OnContinueAction, panel);

    public void ExecuteBackAction() => ExecuteBackAction(currentPanel);

    public void ExecuteBackAction(UiRect? panel)
    {
        RunAll(GetBackAction(panel));
        GetContinueAction(panel)?.Clear();
    }

    public void ExecuteContinueAction() => RunAll(OnContinueAction);

    private static void RunAll(Queue<Action>? actions)
    {
        while (actions is not null && actions.TryDequeue(out var action))
            Guard.Call(action);
    }

    private static Queue<Action>? QueueOf(Dictionary<UiRect, Queue<Action>> queues, UiRect? panel)
    {
        if (panel is null)
            return null;
        if (!queues.TryGetValue(panel, out var queue))
            queues[panel] = queue = new Queue<Action>();
        return queue;
    }
}
