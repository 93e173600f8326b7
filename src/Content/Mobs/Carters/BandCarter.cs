namespace Varno.Content.Mobs;

/// <summary>A Carter from the brass band, who has time for one loud note. Some wait in line first.</summary>
public class BandCarter : Carter
{
    protected override int Loud => 30;
    protected override bool Waits => AiState == AI_STATE.mob_002;
    protected override int AngryTicks => OneThreat;

    protected override void OnSpawned()
    {
        base.OnSpawned();
        Motion.StepDown = 1;
        if (Waits) Near = 6;
    }
}
