using Ironvale.Engine.Animation;
using Ironvale.Engine.Audio;
using Ironvale.Engine.BehaviourTrees;
using Ironvale.Engine.Graphics;
using Ironvale.Engine.Input;
using Ironvale.Engine.Multiplayer;
using Ironvale.Engine.Navigation;
using Ironvale.Engine.Physics;
using Ironvale.Engine.Tweening;
using Ironvale.Engine.UI;

namespace Ironvale.Engine;

/// <summary>The one place that names every module with work in the frame, in the order in which they share a phase.</summary>
internal static class EngineModules
{
    /// <summary>Called by <see cref="GameLoop.Begin"/> for each new world.</summary>
    public static void Attach()
    {
        MachineSleep.AttachToLoop();
        Window.Attach();
        InputFeed.AttachToLoop();
        NetModule.AttachToLoop();
        UiModule.AttachToLoop();
        GameLoop.Attach(LoopPhase.Receive, TouchControl.UpdateAll);
        Simulation.AttachToLoop();
        GameLoop.Attach(LoopPhase.Think, Tween.AdvanceAll);
        GameLoop.Attach(LoopPhase.Animate, Animator.AnimateAll);
        TreeManager.AttachToLoop();
        Crowd.AttachToLoop();
        GameLoop.Attach(LoopPhase.Layout, Playback.AdvanceAll);
    }
}
