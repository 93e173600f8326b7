namespace Varno.Battle;

/// <summary>What players tell each other about the battle as a whole. The numbers travel, and the battle server knows some of them.</summary>
internal enum StageWord
{
    Reborn = 3, CountDown = 4, IsBack = 6, State = 7, NextHero = 9, BattleTimer = 10, Flags = 12,
    Decided = 14, HostIsBusy = 15, GivesUp = 16, Spawns = 17, Foes = 18, Taken = 19, AsksDecision = 20, AsksCalled = 21, Stands = 22, Left = 23,
}

/// <summary>The same about one fighter.</summary>
internal enum FighterWord
{
    BuffAdded = 1, Shot = 2, Gauge = 3, Pet = 4, BuffRemoved = 5, MarkRemoved = 6, Kept = 7, AsksOthers = 8, IsSeen = 9, Sound = 10, Look = 11, Caught = 12, Freed = 13,
}
