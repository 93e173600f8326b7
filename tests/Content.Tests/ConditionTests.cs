using Varno.Battle;
using Varno.Desktop;

namespace Varno.Content.Tests;

/// <summary>What a fighter can catch, on the hero of a real stage.</summary>
public sealed class ConditionTests : ServedGame
{
    private const int Stage = 111, Ink = 11, Blinds = 116, OnlyPictures = 1000, Longest = 10;

    [Fact]
    public void Every_condition_ends_and_leaves_a_hero_who_walks_and_shoots()
    {
        Start();
        Login();
        Until(() => Travel.To(Data.STAGE_TABLE_DICT[Stage], Servers));
        Until(() => StageUpdate.GetMainPlayerVC() is { LockInput: false }, 60);
        VarnoCharacter hero = StageUpdate.GetMainPlayerVC()!;
        Vector3 start = hero.Transform.Position;
        Assert.Equal(Blinds, Data.CONDITION_TABLE_DICT[Ink].n_EFFECT);
        List<string> faults = [];
        foreach (CONDITION_TABLE row in Data.CONDITION_TABLE_DICT.Values.Where(c => c.n_EFFECT < OnlyPictures && c.n_DURATION <= Longest))
        {
            hero.selfBuffManager.AddBuff(row.n_ID, 1, hero.MaxHp, 0);
            Frames(40);
            if (!hero.selfBuffManager.CheckHasEffect(row.n_EFFECT)) faults.Add($"{row.n_ID} doesn't begin");
            if (IsVeiled != (row.n_EFFECT == Blinds)) faults.Add($"{row.n_ID}: the player sees {(IsVeiled ? "too little" : "too much")}");
            Until(() => !hero.selfBuffManager.CheckHasEffect(row.n_EFFECT) && !hero.LockInput, row.n_DURATION + 3);
            Frames(30);
            if (IsVeiled) faults.Add($"{row.n_ID} leaves its veil");
            hero.Controller.SetLogicPosition(new VInt3(start));
            Frames(5);
            int shots = 0;
            GenericEventManager.Instance.AttachEvent<BulletBase>(EventManager.ID.STAGE_BULLET_REGISTER, Shot);
            Keyboard.Feed("Right", true);
            Keyboard.Feed("A", true);
            Frames(20);
            Keyboard.Feed("Right", false);
            Keyboard.Feed("A", false);
            Frames(40);
            GenericEventManager.Instance.DetachEvent<BulletBase>(EventManager.ID.STAGE_BULLET_REGISTER, Shot);
            if (shots == 0 || hero.Transform.Position.X < start.X + 0.5f) faults.Add($"after {row.n_ID} he is at {hero.Transform.Position} and has shot {shots} times");
            hero.Hp = hero.MaxHp;

            void Shot(BulletBase shot) => shots += shot.refPBMShooter?.SOB == hero ? 1 : 0;
        }
        Assert.True(faults.Count == 0, string.Join('\n', faults));
    }

    private static bool IsVeiled => Scenes.FindAll<CameraEffectControllerBase>().Any(veil => veil.SceneObject.IsOnInHierarchy && veil.IsPlaying());
}
