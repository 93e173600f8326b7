using static Varno.Battle.STAGE_QUEST_TYPE;

namespace Varno.Battle.Tests;

/// <summary>What a stage can ask for, and what it calls when it gets it.</summary>
public class StageQuestTests : BattleFixture
{
    private const string Street = """
        ................................
        ................................
        ................................
        ................................
        ................................
        ................................
        d.@..d.......d................E.
        ################################
        ################################
        """;
    private const int Quest = 5, Reached = 900, Best = 901;

    /// <summary>A quest from the stage's own map object, as it is when somebody calls that.</summary>
    private static void Ask(STAGE_QUEST_TYPE kind, params MutliAni[] items) => Thing(new() { mapEvent = (int)MapEventEnum.ADD_STAGE_QUEST, nType = Quest, bUB2D = false },
        new() { listMutliAni = [new() { nIntParam1 = (int)kind, nIntParam2 = Reached }, .. items] }, 10, 3).OnEvent(null);

    private static void TakeBack() => Thing(new() { mapEvent = (int)MapEventEnum.ADD_STAGE_QUEST, nType = Quest, bLoop = true, bUB2D = false }, new(), 10, 3).OnEvent(null);

    private static void Call(int id) => GenericEventManager.Instance.NotifyEvent(EventManager.ID.STAGE_EVENT_CALL, new StageEventCall { nID = id });

    [Fact]
    public void Calls_can_be_counted()
    {
        Play(Street, "d foe dummy\nE end");
        Ask(QUEST_EVENTID_COUNT, new() { nIntParam1 = 300, nIntParam2 = 2 }, new() { nIntParam1 = 301, nIntParam2 = 1 });
        foreach (int id in new[] { 300, 300, 302 }) Call(id);
        Assert.DoesNotContain(Reached, Calls);
        Call(301);
        Assert.Single(Calls, Reached);
        Call(301);
        Assert.Single(Calls, Reached);
    }

    [Theory]
    [InlineData(2, Reached)]
    [InlineData(3, Best)]
    public void Of_several_lists_of_foes_the_first_that_is_complete_counts_at_the_end(int beaten, int call)
    {
        Play(Street, "d foe dummy\nE end");
        Ask(QUEST_MKILLENEMY_CALLEVENT, new() { aniName = "1011#3", nIntParam2 = Best }, new() { aniName = "1011#1#1011#2", nIntParam2 = Reached });
        for (int i = 0; i < beaten; i++) Beat(Foes.First(f => f.Hp > 0));
        Assert.Empty(Calls);
        TakeBack();
        Assert.Equal([call], Calls);
    }

    [Theory]
    [InlineData(60, true)]
    [InlineData(40, false)]
    public void Whoever_is_named_has_to_be_well(int health, bool isMet)
    {
        Play(Street, "d foe dummy\nE end");
        Fight.Now.Foes[0].nSCEID = 7;
        Fight.Now.Foes[0].mEnemy!.Hp = health;
        Ask(QUEST_CHECK_OBJALIVE, new MutliAni { nIntParam1 = 7, nIntParam2 = 50 });
        Assert.Equal(isMet ? [Reached] : [], Calls);
    }

    /// <summary>The words of stage texts for it, met by whoever passes A and then Z.</summary>
    [Theory]
    [InlineData("bears 120 then P", 'P')]
    [InlineData("either dummy 3 then P, dummy 2 then Q", 'Q')]
    [InlineData("well 7 50 then P", 'P')]
    public void A_stage_asks_for_it_in_words(string quest, char? met)
    {
        const int soot = 20, darkness = 120;
        Hero hero = Play(Street.Replace("d.......d", "d.A...Z.d", StringComparison.Ordinal).Replace("................................\n................................\n................................\n........", "PQ..............................\n................................\n................................\n........", StringComparison.Ordinal),
            $"""
            d foe dummy
            A quest {quest}
            Z quest ends A
            P event CALL_EVENT_ID bUB2D=false
            Q event CALL_EVENT_ID bUB2D=false
            E end
            """);
        Data.CONDITION_TABLE_DICT[soot] = new() { n_ID = soot, n_EFFECT = darkness, n_MAX_STACK = 1, n_DURATION = 99 };
        hero.SceneObject.GetOrAdd<StageObjParam>().nSCEID = 7;
        Put(hero, 7.5f, 2);
        Frames(5);
        hero.selfBuffManager.AddBuff(soot, 0, 0, 0);
        foreach (EnemyControllerBase foe in Foes.Take(2).ToArray()) Beat(foe);
        Put(hero, 11.5f, 2);
        Frames(5);
        Assert.Equal(met is { } letter ? [100 + letter - '0'] : [], Calls);
    }
}
