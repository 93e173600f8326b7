namespace Varno.Content.Heroes;

/// <summary>A sugar cube that flies, and a shot from the deck chair.</summary>
public class BoraxHarbour : HeroController
{
    protected override Occasion Assisted => Occasion.Wins | Occasion.LeavesAsWinner;

    protected override void Skills()
    {
        // The chair comes off her back.
        Brings("Chair", Occasion.Arrives | Occasion.Wins);
        Brings("Open chair", Occasion.Arrives | Occasion.Wins);
        Brings("Drink", Occasion.Wins, from: 0.1f, to: 0.83f);
        On(Occasion.Wins, 0.1f, () => PlayVoiceSE(Voice.SKILL3));
        Calls(0, 0.28f, 0.433f, 0.433f, 0.6f).Aims().Pays(Cost.AtStart);
        Throws(1, 0.215f, 0.667f, 0.467f).KeepsFacing().AimsAnew().Plays("lets_go");
    }
}
