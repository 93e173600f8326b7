namespace Varno.Content.Bosses;

/// <summary>BS117. Dorn rehearses: the same three pieces, again and again. Beside another boss he calls the choir more often.</summary>
public sealed class DornRehearsal : Dorn
{
    private const int Alone = 25_000, Together = 15_000;

    public override void UpdateEnemyID(int id)
    {
        base.UpdateEnemyID(id);
        SummonTime = AiState == AI_STATE.mob_002 ? Together : Alone;
    }
}
