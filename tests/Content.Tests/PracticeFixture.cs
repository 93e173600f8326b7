using Varno.Battle;
using Varno.Desktop;
using static Varno.Game.Heroes.HeroStatus;

namespace Varno.Content.Tests;

/// <summary>Heroes of the real game in one of its stages, one after the other, with sandbags to try their skills on.</summary>
public abstract class PracticeFixture : ServedGame
{
    private const int Stage = 111, Level = 60, Settles = 10, Patience = 160, Seed = 7;
    private const float Width = 50, FrameTime = 200 / 4096f;

    /// <summary>The practice room lies high above the stage. Its middle is the world's, so that both sides are alike to the last digit.</summary>
    protected const float Floor = 300, Aside = 500;

    protected static readonly string[] Keys = ["Q", "E"];

    /// <summary>Who practises, and on whom.</summary>
    protected VarnoCharacter Pupil { get; private set; } = null!;
    protected Sandbag[] Bags { get; private set; } = [];

    /// <summary>Counts what it should have lost.</summary>
    protected sealed class Sandbag : StageObjBase
    {
        public readonly List<int> Lost = [];

        public override int Hurt(HurtPassParam hit)
        {
            Lost.Add(hit.dmg);
            return Hp;
        }
    }

    protected void Begin()
    {
        Start();
        Login();
        Give(RewardType.Item, VarnoConst.ITEMID_PLAYER_EXP, Data.EXP_TABLE_DICT[Level - 1].n_TOTAL_RANKEXP);
    }

    protected VarnoCharacter Enter(int id)
    {
        if (!Net.dicCharacter.ContainsKey(id)) Give(RewardType.Character, id, 1);
        if (Me.StandbyChara != id) Ask(new CharacterStandbyReq { CharacterId = id });
        Give(RewardType.Item, VarnoConst.ITEMID_AP, Data.STAGE_TABLE_DICT[Stage].n_AP);
        StageUpdate.Seed = 1;
        Until(() => Travel.To(Data.STAGE_TABLE_DICT[Stage], Servers));
        Until(() => StageUpdate.GetMainPlayerVC() is { LockInput: false } hero && Rests(hero), 60);
        return StageUpdate.GetMainPlayerVC()!;
    }

    protected static Sandbag Hang(Vector3 place)
    {
        var body = new SceneObject("sandbag") { Layer = Layers.Number("Enemy") };
        body.Transform.Position = place;
        body.Add<BoxCollider2D>().Size = new(1, 2);
        Sandbag bag = body.Add<Sandbag>();
        body.Add<StageObjParam>().tLinkSOB = bag;
        (bag.sNetSerialID, bag.Hp, bag.MaxHp) = ("sandbag", 1000, 1000);
        (bag.Activate, bag.AllowAutoAim, bag.AimTransform, bag.AutoAimType) = (true, true, body.Transform, AimTargetType.Enemy);
        bag.selfBuffManager.Init(bag);
        return bag;
    }

    /// <summary>A hero enters the practice room.</summary>
    protected void Practise(int id, int bags)
    {
        Pupil = Enter(id);
        Block(0, -1, Width, 2);
        Bags = [.. Enumerable.Range(0, bags).Select(_ => Hang(default))];
        GenericEventManager.Instance.NotifyEvent(EventManager.ID.LOCK_RANGE, new EventManager.LockRangeParam { fMinX = -Width / 2, fMaxX = Width / 2, fMinY = Floor - 4, fMaxY = Floor + 20, nNoBack = 0, fSpeed = 10_000, bSetFocus = true });
        Stand(1);
        Ticks(4 * Settles);
    }

    protected static SceneObject Block(float x, float y, float width, float height)
    {
        var block = new SceneObject("block") { Layer = Layers.Number("Block") };
        block.Transform.Position = new(x, Floor + y, 0);
        block.Add<BoxCollider2D>().Size = new(width, height);
        return block;
    }

    /// <summary>He has rested, nothing is left of earlier uses, and the sandbags hang so far ahead of him.</summary>
    protected WeaponStruct Rest(int slot, float[] ahead, int side = 1)
    {
        WeaponStruct skill = Pupil.PlayerSkills[slot];
        Ticks(Settles);
        for (int i = 0; i < Patience && !Rests(Pupil); i++) Ticks(1);
        foreach (BulletBase shot in Fight.Now.Bullets.ToArray()) shot.BackToPool();
        foreach (PetControllerBase pet in Fight.Now.Others.OfType<PetControllerBase>().ToArray()) pet.Leave();
        Pupil.selfBuffManager.ClearBuff();
        for (int i = 0; i < Bags.Length; i++) Bags[i].Transform.Position = new(i < ahead.Length ? side * ahead[i] : Aside * (i + 2), Floor + 1, 0);
        Stand(side);
        Ticks(Settles);
        Stand(side);
        if (skill.LastUseTimer.IsStarted()) skill.LastUseTimer.SetTime(100_000);
        (skill.MagazineRemain, skill.ForceLock, skill.Reload_index, Pupil.Hp) = (skill.BulletData!.n_MAGAZINE, false, 0, Pupil.MaxHp);
        Fight.Now.Seed = Seed;
        foreach (Sandbag bag in Bags)
        {
            bag.Lost.Clear();
            bag.selfBuffManager.ClearBuff();
        }
        return skill;
    }

    protected void Stand(int side)
    {
        Pupil.Controller.SetLogicPosition(new(new Vector3(0, Floor, 0)));
        (Pupil.direction, Pupil.Velocity) = ((CharacterDirection)side, VInt3.zero);
        Pupil.UpdateDirection();
    }

    /// <summary>Frames as long as a tick.</summary>
    protected static void Ticks(int count) => Frames(count, FrameTime);

    protected static void GoHome()
    {
        Until(() => Travel.To(VarnoSceneManager.SCENE_NAME_HOMETOP));
        Until(() => VarnoSceneManager.Instance is { NowScene: VarnoSceneManager.SCENE_NAME_HOMETOP, IsLoading: false } && !UIManager.Instance.IsLoading, 60);
    }

    protected static bool Rests(VarnoCharacter hero) => IsAtRest(hero);
    internal static bool IsAtRest(VarnoCharacter hero) => hero is { CurMainStatus: MainStatus.IDLE, CurSubStatus: SubStatus.IDLE, CurrentActiveSkill: -1, LockInput: false, IsHitStop: false };
}
