namespace Varno.Content.Bosses;

/// <summary>Dorn rehearses: the same three pieces, again and again. Beside another boss he calls the choir more often.</summary>
public sealed class BS117_Controller : BS038_Controller
{
    private const int Alone = 25_000, Together = 15_000;

    public override void UpdateEnemyID(int id)
    {
        base.UpdateEnemyID(id);
        SummonTime = AiState == AI_STATE.mob_002 ? Together : Alone;
    }
}
