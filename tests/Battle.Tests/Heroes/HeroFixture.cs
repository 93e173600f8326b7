using static Varno.Game.Heroes.HeroStatus;

namespace Varno.Battle.Tests;

/// <summary>A hero on a floor, with keys that tests hold. Ticks come as in a battle, about three frames apart.</summary>
public abstract class HeroFixture : FightFixture
{
    /// <summary>Reads the keys that the test holds instead of a device.</summary>
    protected sealed class Hero : VarnoCharacter
    {
        public readonly HashSet<ButtonId> Down = [];
        /// <summary>What was heard of him.</summary>
        public readonly List<string> Heard = [];

        public Hero() => IsLocalPlayer = true;

        public override void PlaySE(string s_acb, string cueName, float delay = 0, bool ForceTrigger = false) => Heard.Add(cueName);

        protected override void UpdateCharacterInput()
        {
            for (ButtonId id = 0; id < ButtonId.MAX_BUTTON_ID; id++) InputStorage.Instance.GetInputInfo(UserID).Step(id, Down.Contains(id));
        }
    }

    private static bool _hasModels;

    /// <summary>His rows, and a floor.</summary>
    protected override void Prepare()
    {
        if (!_hasModels) ReadModels();
        base.Prepare();
        Data.CHARACTER_TABLE_DICT[1] = new()
        {
            n_ID = 1, n_ABILITY = 7, n_WEAPON_IN = -1, n_WEAPON_OUT = -1, s_ANIMATOR = "male", n_SKILL1 = Skill, n_SKILL2 = Skill,
        };
        Row(Skill);
        (VarnoConst.PVE_IFRAME_DURATION, VarnoConst.AUTO_RELOAD, VarnoConst.AUTO_RELOAD_PERCENT) = (800, 300, 50);
        MakeFloor();
    }

    protected virtual void MakeFloor() => Block(0, -1, 60, 2);

    /// <summary>The project's own assets.</summary>
    protected static string Assets
    {
        get
        {
            string folder = AppContext.BaseDirectory;
            while (!File.Exists(Path.Combine(folder, "Varno.slnx"))) folder = Path.GetDirectoryName(folder)!;
            return Path.Combine(folder, "assets");
        }
    }

    private static void ReadModels()
    {
        TextAssets.ReadFolder(Assets, Assert.Fail);
        _hasModels = true;
    }

    /// <summary>A hero who has arrived and stands.</summary>
    protected static Hero Arrive(float x = 0, float y = 0, Action<Hero>? before = null)
    {
        Hero hero = Come(x, y, before);
        Until(() => !hero.LockInput);
        Until(() => hero.CurMainStatus == MainStatus.IDLE && hero.CurSubStatus == SubStatus.IDLE);
        hero.Heard.Clear();
        return hero;
    }

    protected static Hero Come(float x = 0, float y = 0, Action<Hero>? before = null)
    {
        Hero hero = Make(x, y, before);
        hero.Hooks.PlayCharaSeCB = cue => hero.Heard.Add(cue.ToString());
        hero.Hooks.PlayVoiceCB = line => hero.Heard.Add(line.ToString());
        return hero;
    }

    protected static T Make<T>(float x = 0, float y = 0, Action<T>? before = null) where T : VarnoCharacter, new()
    {
        var body = new SceneObject("hero") { Layer = Layers.Number("Player"), IsOn = false };
        body.Transform.Position = new(x, y, 0);
        body.Add<BoxCollider2D>();
        Controller2D controller = body.Add<Controller2D>();
        (controller.collisionMask, controller.collisionMaskThrough) = (Layers.Mask("Block", "BlockPlayer"), Layers.Mask("SemiBlock"));
        controller.wallkickMask = Layers.Mask("Block");
        new SceneObject("AutoAimSystem").Transform.SetParent(body.Transform, false);
        SceneObject model = ModelLibrary.Build("ch001_000")!.Copy(body.Transform);
        model.Name = "model";
        model.Add<Animator>().Controller = ModelLibrary.Controller("NewEmptyController");
        T hero = body.Add<T>();
        (hero.CharacterID, hero.UserID, hero.sPlayerID, hero.Hp, hero.MaxHp) = (1, "me", "me", 1000, 1000);
        InputStorage.Instance.AddInputData("me");
        before?.Invoke(hero);
        body.IsOn = true;
        Frames();
        return hero;
    }

    /// <summary>Holds keys for some ticks, and lets go of them.</summary>
    protected static void Hold(Hero hero, int ticks, params ButtonId[] keys)
    {
        hero.Down.UnionWith(keys);
        Ticks(ticks);
        hero.Down.ExceptWith(keys);
    }
}
