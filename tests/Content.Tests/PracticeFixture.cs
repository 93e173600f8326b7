using Varno.Battle;
using Varno.Desktop;
using static Varno.Game.Heroes.HeroStatus;

namespace Varno.Content.Tests;

/// <summary>Heroes of the real game in one of its stages, one after the other, with sandbags to try their skills on.</summary>
public abstract class PracticeFixture : ServedGame
{
    private const int Stage = 111, Level = 60;

    protected static readonly string[] Keys = ["Q", "E"];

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

    protected static void GoHome()
    {
        Until(() => Travel.To(VarnoSceneManager.SCENE_NAME_HOMETOP));
        Until(() => VarnoSceneManager.Instance is { NowScene: VarnoSceneManager.SCENE_NAME_HOMETOP, IsLoading: false } && !UIManager.Instance.IsLoading, 60);
    }

    protected static bool Rests(VarnoCharacter hero) => hero is { CurMainStatus: MainStatus.IDLE, CurSubStatus: SubStatus.IDLE, CurrentActiveSkill: -1, LockInput: false, IsHitStop: false };
}
