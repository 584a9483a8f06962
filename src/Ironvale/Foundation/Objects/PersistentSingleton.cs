namespace Ironvale.Foundation;

/// <summary>A <see cref="Singleton{T}"/> that stays when another scene is loaded.</summary>
public abstract class PersistentSingleton<T> : Singleton<T> where T : PersistentSingleton<T>
{
    protected override void OnCreated()
    {
        base.OnCreated();
        if (IsRegistered)
            Object.SurviveSceneLoads();
    }
}
