using Ironvale.Profile;

namespace Ironvale.Match.Objectives;

/// <summary>The player has to earn a number of coins in one play of the level.</summary>
public sealed class CoinCollection : Objective
{
    private int m_Collected;
    private int? m_balance;

    public int m_CollectionLimit { get; set; } = 1;

    public override string objectiveDescription => Strings.GetValue("CoinCollection.Description", m_CollectionLimit);

    public override (int Done, int Needed)? Count => (Math.Min(m_Collected, m_CollectionLimit), m_CollectionLimit);

    /// <summary>Enemies with an arrow drop many coins.</summary>
    public override bool IsAbout(SceneObject target) => TargetNpc.IsPrimary(target);

    public override void OnRoundStart()
    {
        base.OnRoundStart();
        if (PlayerDataManager.Instance is not { } player)
            return;
        if (m_balance is null)
            player.OnCurrencyChanged += CountCoins;
        m_balance = player.CurrencyWithRound;
        m_Collected = 0;
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        if (m_balance is not null)
            PlayerDataManager.Instance?.OnCurrencyChanged -= CountCoins;
    }

    private void CountCoins(string userID, int balance)
    {
        if (userID != PlayerDataManager.Instance?.CurrentUserID)
            return;
        // Spending coins doesn't reduce the number collected.
        m_Collected += Math.Max(balance - m_balance!.Value, 0);
        m_balance = balance;
        if (m_Collected >= m_CollectionLimit)
            Achieved();
    }
}
