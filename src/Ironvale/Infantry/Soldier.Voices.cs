namespace Ironvale.Infantry;

/// <summary>What he shouts, and to whom.</summary>
public sealed partial class Soldier
{
    /// <summary>Health that comrades gain when he calls them: enough for them to notice.</summary>
    private const float k_Call = 0.0001f;

    /// <summary>The groups that have shouted. Each does so once; those who belong to none are one together.</summary>
    private static readonly List<int> s_listGoGo = [];

    private readonly Action<byte> CallRpcPlaySoundStandUp;
    private readonly Action CallRpcPlayAudioGoGo;
    private readonly Action CallRpcPlayAudioCelebration;

    private SoldierSoundsDefinition m_SoldierSounds = SoldierSoundsDefinition.Empty;

    static Soldier() => GameLoop.Resetting += static () =>
    {
        s_listGoGo.Clear();
        s_Soldiers.Clear();
    };

    /// <summary>On the server: calls his group to arms.</summary>
    public void NotifyOthersSoldiers()
    {
        ShoutForGroup();
        if (group <= 0)
            return;
        foreach (var other in s_Soldiers)
        {
            if (other == this || other.group != group || !other.Object.ActiveInTree || other.health.IsDeath())
                continue;
            other.health.currentHealth += k_Call;
            other.ShoutForGroup();
        }
    }

    /// <summary>On the server: lets everybody hear that they are coming.</summary>
    public void PlayAudioGoGo() => CallRpcPlayAudioGoGo();

    public void PlaySoundCelebrate() => CallRpcPlayAudioCelebration();

    private void ShoutForGroup()
    {
        if (health.IsDeath() || m_inRagdoll || s_listGoGo.Contains(group))
            return;
        s_listGoGo.Add(group);
        PlayAudioGoGo();
    }

    private void RpcPlayAudioGoGo()
    {
        if (m_SoldierInit)
            Say(m_SoldierSounds.Gogo);
    }

    private void RpcPlayAudioCelebration()
    {
        if (m_SoldierInit)
            Say(m_SoldierSounds.Celebration);
    }

    private void RpcPlaySoundStandUp(byte pIndex)
    {
        if (m_SoldierInit)
            PlaySoundStandUp(pIndex);
    }

    private void PlaySoundStandUp(byte pIndex) =>
        Say(pIndex != 0 && m_SoldierSounds.KeepingFire.Length > 0 ? m_SoldierSounds.KeepingFire : m_SoldierSounds.Gogo);

    private void Say(SoldierSoundDefinition[] pClips)
    {
        if (pClips.Length == 0 || m_AudioSourceVoice is not { } voice)
            return;
        voice.Clip = pClips.WeightedSelection(pClips.Sum(static one => one.Weighting), static one => one.Weighting).clip;
        voice.Play();
    }
}
