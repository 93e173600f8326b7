using System.Reflection;
using Varno.Screens.Heroes;

namespace Varno.Screens.Tests;

public class PreviewTests : ScreenFixture
{
    private readonly RawImage _image;

    public PreviewTests()
    {
        var stage = new SceneObject("stage", new RectTransform());
        stage.Add<Canvas>();
        _image = stage.Add<RawImage>();
    }

    private static RenderTextureObj Make()
    {
        RenderTextureObj? made = null;
        AssetsBundleManager.Instance.GetAssetAndAsyncLoad<SceneObject>("prefab/RenderTextureObj", "RenderTextureObj", template => made = template!.Copy().Get<RenderTextureObj>());
        Until(() => made is not null);
        return made!;
    }

    private static CHARACTER_TABLE Hero(int id) => Data.CHARACTER_TABLE_DICT[id];
    private static WEAPON_TABLE Weapon(int id) => Data.WEAPON_TABLE_DICT[id];
    private static SceneObject Shown(RenderTextureObj preview) => preview.RenderPosition.Child(preview.RenderPosition.ChildCount - 1).SceneObject;

    [Fact]
    public void A_preview_follows_only_its_own_kind()
    {
        RenderTextureObj heroes = Make(), weapons = Make();
        heroes.AssignNewRender(Hero(1), Weapon(1), null, 0, -0.6f, 5, _image, 0);
        weapons.AssignNewWeaponRender(Weapon(1), 0, 0, 2.5f, _image, 1);
        Until(() => heroes.IsModelLoaded() && weapons.IsModelLoaded() && heroes.IsCanDelete() && weapons.IsCanDelete());
        (SceneObject hero, SceneObject weapon) = (Shown(heroes), Shown(weapons));

        GenericEventManager.Instance.NotifyEvent<CHARACTER_TABLE, WEAPON_TABLE?, SKIN_TABLE?>(EventManager.ID.UPDATE_RENDER_CHARACTER, Hero(1), Weapon(2), null);
        Frames(30);
        Assert.Equal((hero, weapon), (Shown(heroes), Shown(weapons)));

        heroes.SetCameraActive(false);
        GenericEventManager.Instance.NotifyEvent<CHARACTER_TABLE, WEAPON_TABLE?, SKIN_TABLE?>(EventManager.ID.UPDATE_RENDER_CHARACTER, Hero(2), Weapon(2), null);
        Until(() => heroes.IsModelLoaded() && heroes.IsCanDelete());
        Assert.Equal(weapon, Shown(weapons));
        Assert.NotEqual(hero, Shown(heroes));
        // What arrived while it was hidden stays unseen until it is shown.
        Assert.Equal(Layers.Number("Ignore"), Shown(heroes).Layer);
        heroes.SetCameraActive(true);
        Assert.Equal(Layers.Number("RenderTexture"), Shown(heroes).Layer);

        // The way home ends all previews, and touches count again.
        GenericEventManager.Instance.NotifyEvent(EventManager.ID.BACK_TO_HOMETOP);
        Frames(40);
        Assert.False(EngineObject.Exists(heroes) || EngineObject.Exists(weapons) || UI.IsOpen(EmptyBlockUI.Id));
    }

    [Fact]
    public void A_preview_that_goes_before_its_model_comes_blocks_nothing()
    {
        RenderTextureObj preview = Make();
        preview.AssignNewRender(Hero(1), Weapon(1), null, 0, -0.6f, 5, _image, 0);
        Assert.True(UI.IsOpen(EmptyBlockUI.Id));
        EngineObject.Remove(preview.SceneObject);
        Until(() => !UI.IsOpen(EmptyBlockUI.Id));
    }

    [Fact]
    public void A_model_that_nobody_made_blocks_nothing()
    {
        RenderTextureObj preview = Make();
        preview.Act = HeroAct.Introduce;
        preview.AssignNewRender(new() { n_ID = 900, s_MODEL = "ch900_000", s_ANIMATOR = "male", s_ModelExtraSize = "1", f_MODELSIZE = 1 }, null, null, 0, 0, 5, _image, 0);
        Until(() => preview.IsModelLoaded() && preview.IsCanDelete());
        Until(() => !UI.IsOpen(EmptyBlockUI.Id));
    }

    private RenderTextureObj Introduce()
    {
        RenderTextureObj preview = Make();
        preview.Act = HeroAct.Introduce;
        preview.AssignNewRender(Hero(1), Weapon(1), null, 0, 0, 5, _image, 0);
        Until(() => preview.IsModelLoaded());
        return preview;
    }

    [Fact]
    public void A_hero_introduces_himself_and_later_does_something_that_nobody_was_meant_to_see()
    {
        RenderTextureObj preview = Introduce();
        Animator animator = Shown(preview).Get<Animator>()!;
        SceneObject letter = Shown(preview).Transform.FindDeep("Letter")!.SceneObject;
        Assert.False(letter.IsOn);
        List<string> played = [];
        Until(() =>
        {
            if (animator.CurrentClip() is { } clip && played.LastOrDefault() != clip.Name) played.Add(clip.Name);
            return played.Count == 4;
        });
        Assert.Equal(["ui_debut_start", "ui_debut_loop", "ui_debut_loop_egg", "ui_debut_loop"], played);
        Assert.True(letter.IsOn);
    }

    [Fact]
    public void A_hero_who_makes_room_for_the_next_one_stops_talking_and_lets_that_one_talk()
    {
        RenderTextureObj preview = Introduce();
        string voice = AudioLib.GetVoice(Hero(1));
        DebutEvents debut = Shown(preview).Get<DebutEvents>()!;
        var heard = (List<Playback>)typeof(DebutEvents).GetField("_heard", BindingFlags.Instance | BindingFlags.NonPublic)!.GetValue(debut)!;
        debut.Speak(2);
        Until(() => heard.Count > 0);
        Playback own = heard[^1], next = AudioManager.Instance.Play(voice, 2);
        Frames(2);
        Assert.Equal((PlaybackStatus.Playing, PlaybackStatus.Playing), (own.Status, next.Status));
        EngineObject.Remove(preview.SceneObject);
        Frames(2);
        Assert.Equal((PlaybackStatus.Removed, PlaybackStatus.Playing), (own.Status, next.Status));
    }

    [Fact]
    public void The_foe_of_a_chip_moves_as_it_does_at_rest()
    {
        RenderTextureObj preview = Make();
        preview.AssignNewEnemyRender("kettle_bat", 0, 0, 5, _image, 0);
        Until(() => preview.RenderPosition.SceneObject.GetAllBelow<Animator>(includeOff: true) is [var foe] && foe.Current().IsNamed("idle_loop"));
    }

    [Fact]
    public void A_portrait_stays_in_sight_whatever_is_done_to_it_and_closes_with_a_tap()
    {
        CharacterInfoPortrait view = Open<CharacterInfoPortrait>("UI_CharacterInfo_Portrait", ui => ui.Setup(Hero(1)));
        Transform place = Part<Transform>(view, "m_portraitPos");
        Vector2 middle = new(Screen.Width / 2f, Screen.Height / 2f);
        Touch(middle);
        Assert.False(view.IsLock);                                         // the press that opened it may come twice
        Frames(70);

        foreach ((float turn, float stays) in new[] { (40f, 3f), (-60f, 0.5f) })
        {
            Pointers.FeedWheel(turn);
            Frames(40);
            Assert.Equal(stays, place.LocalScale.X, 0.01f);
        }
        for (int i = 0; i < 4; i++) Touch(middle, new(Screen.Width * 0.95f, middle.Y));
        Frames(60);
        Assert.InRange(place.LocalPosition.X, 500, UiSpace.CanvasSize.X);
        Assert.False(view.IsLock);
        Touch(middle);
        Gone(view);

        static void Touch(Vector2 from, Vector2? to = null)
        {
            Pointers.Feed(0, from, true);
            Frames(2);
            if (to is { } end)
            {
                Pointers.Feed(0, end, true);
                Frames(14);
            }
            Pointers.Feed(0, to ?? from, false);
            Frames(2);
        }
    }
}
