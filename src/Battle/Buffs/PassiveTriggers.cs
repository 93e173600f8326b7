namespace Varno.Battle;

/// <summary>Lets a fighter's passive skills act when what they wait for happens.</summary>
internal sealed class PassiveTriggers(RefPassiveskill passives)
{
    internal RefPassiveskill P => passives;
}
