using Varno.Battle;

namespace Varno.Content.Tests;

public class FurnishingsTests : WardenFixture
{
    private const int Tapp = 8701, Knagg = 8711, Onni = 8721, Poss = 8731, Klapp = 8741, Stipp = 8751, TappStripes = 8761, TappFour = 8771, Bulf = 8781, BulfMoving = 8791;

    [Theory]
    [InlineData(Tapp, (int)Bosses.Tapp.MainStatus.Jump, 7)]
    [InlineData(Tapp, (int)Bosses.Tapp.MainStatus.WallTongue, 6)]
    [InlineData(Tapp, (int)Bosses.Tapp.MainStatus.WallMoveTop, 6)]
    [InlineData(Knagg, (int)Bosses.Knagg.MainStatus.Boomerang, 7)]
    [InlineData(Knagg, (int)Bosses.Knagg.MainStatus.Dash, 8)]
    [InlineData(Knagg, (int)Bosses.Knagg.MainStatus.Throw, 2)]
    [InlineData(Onni, (int)Bosses.Onni.MainStatus.Skill0, 7)]
    [InlineData(Onni, (int)Bosses.Onni.MainStatus.Skill1, 7)]
    [InlineData(Onni, (int)Bosses.Onni.MainStatus.Skill3, 7)]
    [InlineData(Poss, (int)Bosses.Poss.MainStatus.Skill1, 3)]
    [InlineData(Poss, (int)Bosses.Poss.MainStatus.Skill3, 8)]
    [InlineData(Poss, (int)Bosses.Poss.MainStatus.Skill4, 7)]
    [InlineData(Poss, (int)Bosses.Poss.MainStatus.Skill5, 7)]
    [InlineData(Klapp, (int)Bosses.Klapp.MainStatus.Skill0, 6)]
    [InlineData(Klapp, (int)Bosses.Klapp.MainStatus.Skill1, 7)]
    [InlineData(Stipp, (int)Bosses.Stipp.MainStatus.Body_Shoot, 9)]
    [InlineData(Stipp, (int)Bosses.Stipp.MainStatus.Body_Strafe, 9)]
    [InlineData(Stipp, (int)Bosses.Stipp.MainStatus.Head_Throw, 9)]
    [InlineData(Bulf, (int)Bosses.Bulf.MainStatus.Run, 8)]
    [InlineData(Bulf, (int)Bosses.Bulf.MainStatus.Jump, 7)]
    [InlineData(Bulf, (int)Bosses.Bulf.MainStatus.Claw, 2.5f)]
    [InlineData(Bulf, (int)Bosses.Bulf.MainStatus.Spoons, 7)]
    [InlineData(Bulf, (int)Bosses.Bulf.MainStatus.Springs, 5)]
    public void Whoever_stands_in_the_way_of_a_move_is_hit_after_a_fair_warning(int id, int move, float away) => HitsAfterFairWarning(id, move, away);

    [Theory]
    [InlineData(Tapp)]
    [InlineData(TappStripes)]
    [InlineData(TappFour)]
    [InlineData(Knagg)]
    [InlineData(Onni)]
    [InlineData(Poss)]
    [InlineData(Klapp)]
    [InlineData(Stipp)]
    [InlineData(Bulf)]
    public void A_minute_with_them_hurts_and_their_end_leaves_nothing(int id) => HurtsAndLeavesNothing(id);

    [Theory]
    [InlineData(-13.6f, false, false)]
    [InlineData(-10, true, false)]
    [InlineData(0, true, true)]
    public void Bulf_shoots_only_where_he_has_room(float x, bool spoons, bool springs)
    {
        PhasedEnemy bulf = Comes(Bulf);
        HashSet<Bosses.Bulf.MainStatus> seen = [];
        for (int i = 0; i < 60 * 120; i++)
        {
            if (bulf.Is(Bosses.Bulf.MainStatus.Idle))
            {
                Stand(x + (x == -10 ? -4.5f : 5));
                bulf.Controller.SetLogicPosition(new(new Vector3(x, 0, 0)));
            }
            Frames();
            seen.UnionWith(Enum.GetValues<Bosses.Bulf.MainStatus>().Where(bulf.Is));
        }
        Assert.Equal((spoons, springs), (seen.Contains(Bosses.Bulf.MainStatus.Spoons), seen.Contains(Bosses.Bulf.MainStatus.Springs)));
        Assert.Contains(Bosses.Bulf.MainStatus.Run, seen);
    }

    /// <summary>Somebody still sees his old gloves when he is told of the new ones.</summary>
    [Fact]
    public void Klapp_takes_back_the_gloves_of_which_he_has_heard_late()
    {
        PhasedEnemy klapp = Comes(Klapp);
        Fight.Now.Foes.Add(new() { mEnemy = klapp });
        var told = new StateText();
        string[] known = SendsNew();
        BattleState.PassCalled(told);
        SendsNew();
        BattleState.PassCalled(new(told.ToString()));
        Assert.Equal(known, Gloves());
        SendsNew();

        string[] SendsNew()
        {
            string[] old = Gloves();
            Begins(klapp, (int)(old.Length == 0 ? Bosses.Klapp.MainStatus.Skill5 : Bosses.Klapp.MainStatus.Skill6));
            Until(() => Gloves() is { Length: 2 } now && !now.Intersect(old).Any(), 10);
            return Gloves();
        }

        static string[] Gloves() => [.. BattleState.AllCalled.Select(foe => foe.sNetSerialID)];
    }

    [Theory]
    [InlineData(1, false, true)]
    [InlineData(1, true, false)]
    [InlineData(2, false, false)]
    public void Klapp_lies_down_for_whoever_beats_him_first(int difficulty, bool won, bool lies)
    {
        MeetIn(difficulty, won);
        PhasedEnemy klapp = Comes(Klapp);
        klapp.Kill();
        Until(() => klapp.DeadPlayCompleted, 12);
        Assert.Equal(lies, klapp.CheckActStatus((int)Bosses.Klapp.MainStatus.Die, 4));
    }

    [Fact]
    public void A_stage_can_wait_for_the_end_of_a_Warden()
    {
        const int Waits = 77;
        List<int> calls = [];
        PhasedEnemy bulf = Comes(Bulf);
        bulf.SceneObject.GetOrAdd<StageObjParam>().nEventID = Waits;
        GenericEventManager.Instance.AttachEvent<StageEventCall>(EventManager.ID.STAGE_EVENT_CALL, call => calls.Add(call.nID));
        bulf.Kill();
        Until(() => bulf.DeadPlayCompleted, 12);
        Assert.Equal([Waits], calls);
    }

    [Fact]
    public void On_moving_day_Bulf_tells_the_stage_what_he_has_done_and_what_time_it_is()
    {
        List<int> calls = [];
        GenericEventManager.Instance.AttachEvent<StageEventCall>(EventManager.ID.STAGE_EVENT_CALL, call => calls.Add(call.nID));
        PhasedEnemy bulf = Comes(BulfMoving);
        Assert.Empty(calls);
        Assert.Equal([994], After(Bosses.Bulf.MainStatus.Claw, 3));
        Assert.Equal([996, 997], After(Bosses.Bulf.MainStatus.Run, 8));
        Assert.Equal([998, 999], After(Bosses.Bulf.MainStatus.Run, -8));
        Assert.Equal([995], After(Bosses.Bulf.MainStatus.Jump, 6));
        Until(() => calls.Contains(993), 30);

        List<int> After(Bosses.Bulf.MainStatus move, float away)
        {
            StandsOpen(bulf);
            calls.Clear();
            bulf.Controller.SetLogicPosition(default);
            Stand(-away);
            Begins(bulf, (int)move);
            StandsOpen(bulf);
            return [.. calls];
        }
    }
}
