namespace Varno.Content.Mobs;

/// <summary>The same with tongs, which he also plays. He loves the tune, also while he fights, until somebody interrupts.</summary>
public class BandTongsman : Tongsman
{
    protected override int Loud => 30;
    protected override bool Waits => AiState == AI_STATE.mob_002;
    protected override int AngryTicks => OneThreat;

    protected override void OnSpawned()
    {
        base.OnSpawned();
        Motion.StepDown = 1;
        if (!Waits) FallInLove();
    }
}
