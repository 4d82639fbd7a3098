import Orvo.Settings
import Orvo.Ui

// What the user has agreed to. Only the consent to commercial e-mails can be taken back.
ServiceConsents {
    id: root

    required property AccountSettingsCubit cubit

    terms: cubit.state.requiredConsent
    privacy: cubit.state.requiredConsent
    marketing: cubit.state.commercialConsent
    marketingAction: () => root.cubit.toggleCommercialConsent()
}
