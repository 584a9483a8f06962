using Ironvale.Engine.BehaviourTrees;

namespace Ironvale.Infantry.Ai;

/// <summary>
/// Starts an idle animation of the soldier, such as looking at a watch. Succeeds shortly before the animation ends.
/// </summary>
public sealed class SoldierInitAnime : SoldierTask
{
    private const float k_Through = 0.9f;

    /// <summary>The number of the idle animation, for the animator's parameter "Animation_int"; 0 for standing.</summary>
    public Shared<int> m_Anime = 0;

    protected override void OnStart()
    {
        if (Soldier is not { } soldier)
            return;
        soldier.CurrentAnimation = (byte)m_Anime.Value;
        if (m_Anime.Value != GameConstsAnime.c_AnimeType_NotIdle)
            soldier.SetAnimeNoWeapon();
    }

    protected override TaskResult OnTick()
    {
        if (Soldier?.animator is not { } animator)
            return TaskResult.Failure;
        return animator.StateOn(GameConstsAnime.c_LayierIdle).Played >= k_Through ? TaskResult.Success : TaskResult.Running;
    }
}
