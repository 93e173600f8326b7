using Varno.Game.Heroes;

namespace Varno.Screens.Heroes;

/// <summary>Heroes in a preview: standing with the weapon in hand, showing off beside it, or introducing themselves.</summary>
public sealed partial class RenderTextureObj
{
    /// <summary>After so many times these two begin in another way.</summary>
    private static readonly Dictionary<int, int> SecondDebuts = new() { [43] = 3, [23] = 5 };

    private void UpdateCharacter(CHARACTER_TABLE character, WEAPON_TABLE? weapon, SKIN_TABLE? skin)
    {
        if (renderType != RenderType.CHARACTER) return;
        // A whole skin brings its own motions, a partial one at most another debut.
        string shown = skin?.s_MODEL ?? character.s_MODEL, debut = character.s_MODEL, body = character.s_ANIMATOR;
        if (skin is { n_SUBTYPE: 0 }) (debut, body) = (skin.s_MODEL, skin.s_ANIMATOR);
        else if (skin is not null && !skin.s_MOTION.IsNullString()) debut = skin.s_MOTION;
        if (shown == modelName) return;
        modelName = shown;
        Block();
        Tweens.CancelOwner(renderCamera);
        renderCamera.FieldOfView = fixedFov;
        WEAPON_TABLE? held = Act == HeroAct.Stand ? weapon : null;
        bool showsOff = character.n_SPECIAL_SHOWPOSE > 0;
        HeroOnDisplay.Load(shown, held is null || showsOff, Loading<SceneObject>(template =>
        {
            if (shown != modelName) return;
            if (held is not null && !showsOff) StandBy(template, character, body, held);
            else ShowOff(template, character, debut, body, held);
        }));
    }

    private SceneObject? Place(SceneObject? template)
    {
        HeroOnDisplay.Clear(RenderPosition);
        if (template is not null)
        {
            SceneObject model = template.Copy(RenderPosition);
            model.Get<Figure>()?.ShadowWidth = HeroOnDisplay.Shadow;
            return model;
        }
        SetLoaded();
        return null;
    }

    private void StandBy(SceneObject? template, CHARACTER_TABLE character, string body, WEAPON_TABLE weapon)
    {
        if (Place(template) is not { } model) return;
        HeroOnDisplay.Fit(model, character);
        nLoadCount++;
        HeroOnDisplay.StandBy(model, character, body, weapon.n_ID, () =>
        {
            nLoadCount--;
            if (!Exists(this) || !Exists(model)) return;
            SetLoaded();
        });
        model.Get<CharacterAnimatorStandBy>()!.FollowsPlayer = FollowsPlayer;
    }

    private void ShowOff(SceneObject? template, CHARACTER_TABLE character, string debut, string body, WEAPON_TABLE? weapon)
    {
        if (weapon is not null || Act == HeroAct.Pose) CharacterDebutForceLoop = true;
        nLoadCount++;
        HeroOnDisplay.ShowOff(character, debut, body, weapon, CharacterDebutForceLoop, () =>
        {
            nLoadCount--;
            if (!Exists(this) || Place(template) is not { } model) return null;
            HeroOnDisplay.Fit(model, character);
            return model;
        }, SetLoaded, cheers: Act == HeroAct.Cheer,
            isSecond: SecondDebuts.TryGetValue(character.n_ID, out int times) && Watched.GetValueOrDefault(character.n_ID) >= times);
    }
}
