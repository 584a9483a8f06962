using Ironvale.Engine.UI;

namespace Ironvale.UI.Framework;

/// <summary>
/// The actions that are called when a panel is left: back actions if it closes and an earlier panel returns, continue actions if
/// a new panel opens. Each is called once. Going back also removes the panel's continue actions.
/// </summary>
public sealed partial class WindowsManager
{
    private readonly Dictionary<UiRect, Queue<Action>> m_OnBackAction = [];
    private readonly Dictionary<UiRect, Queue<Action>> m_OnContinueAction = [];

    /// <summary>Whether the player is going back just now, for actions that must know it.</summary>
    public bool IsPressBackButton { get; private set; }

    /// <summary>The back actions of the current panel; null if there is no panel.</summary>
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
