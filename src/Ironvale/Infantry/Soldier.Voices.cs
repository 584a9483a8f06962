namespace Ironvale.Infantry;

/// <summary>Plays the soldier's voice, and alerts its group.</summary>
public sealed partial class Soldier
{
    /// <summary>
    /// Health that an alert adds to a soldier. Its behaviour tree notices the change, though it is too small to matter.
    /// </summary>
    private const float k_Call = 0.0001f;

    /// <summary>Metres from an explosion within which soldiers are alerted.</summary>
    private const float k_AlarmingDistance = 8;

    /// <summary>
    /// The groups that have already shouted. A group shouts again only after one of its soldiers was removed. Soldiers without a
    /// group count as one group.
    /// </summary>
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

    /// <summary>On the server: alerts all soldiers near an explosion, even if it hurt none of them.</summary>
    internal static void AlertNear(Vector3 pExplosion)
    {
        foreach (var soldier in s_Soldiers)
        {
            if (Vector3.DistanceSquared(soldier.Position, pExplosion) < k_AlarmingDistance * k_AlarmingDistance)
                soldier.Alert();
        }
    }

    /// <summary>On the server: alerts the soldier's group.</summary>
    public void NotifyOthersSoldiers()
    {
        ShoutForGroup();
        if (group <= 0)
            return;
        foreach (var other in s_Soldiers)
        {
            if (other != this && other.group == group && other.Alert())
                other.ShoutForGroup();
        }
    }

    /// <summary>On the server: plays the soldier's battle cry on all clients.</summary>
    public void PlayAudioGoGo() => CallRpcPlayAudioGoGo();

    public void PlaySoundCelebrate() => CallRpcPlayAudioCelebration();

    /// <summary>Makes the soldier look around. Returns false if it is dead.</summary>
    private bool Alert()
    {
        if (!Object.ActiveInTree || health.IsDeath())
            return false;
        health.currentHealth += k_Call;
        return true;
    }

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
