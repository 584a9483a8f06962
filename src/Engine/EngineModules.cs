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

/// <summary>
/// Attaches every module that has work to do in each frame to the game loop. Modules of the same phase run in the order of this
/// list.
/// </summary>
internal static class EngineModules
{
    /// <summary>Called by <see cref="GameLoop.Begin"/> each time a world starts.</summary>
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
