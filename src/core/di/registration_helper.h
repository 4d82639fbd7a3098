#pragma once

#include "core/di/environment.h"
#include "core/di/service_container.h"

// Registers services in the container. Ignores services for environments other than the program's.
// The first helper sets the program's environment for all later helpers. A registration without
// environments applies to every environment.
class RegistrationHelper {
public:
    explicit RegistrationHelper(ServiceContainer& container, Environments environment = {})
        : m_container(&container)
    {
        container.fixEnvironment(environment);
    }

    template <class T>
    void registerLazySingleton(ServiceContainer::Factory<T> factory, Environments environments = {},
        std::function<void(T&)> dispose = {})
    {
        if (appliesTo(environments))
            m_container->registerLazySingleton<T>(std::move(factory), std::move(dispose));
    }

    // For a class whose constructor takes only registered objects and use cases.
    template <class T, std::derived_from<T> Implementation = T>
    void registerLazySingleton(Environments environments = {})
    {
        if (appliesTo(environments))
            m_container->registerLazySingleton<T, Implementation>();
    }

    // For an object that is built asynchronously. It is registered when it is complete.
    template <class T>
    Task<> registerAwaitedSingleton(
        std::function<Task<std::shared_ptr<T>>(ServiceContainer&)> factory,
        Environments environments = {})
    {
        if (!appliesTo(environments))
            return doNothing();
        return registerWhenBuilt<T>(m_container, std::move(factory));
    }

    template <class T>
    void registerConstant(const QString& name, T value, Environments environments = {})
    {
        if (appliesTo(environments))
            m_container->registerConstant<T>(name, std::move(value));
    }

private:
    static Task<> doNothing() { co_return; }

    template <class T>
    static Task<> registerWhenBuilt(ServiceContainer* container,
        std::function<Task<std::shared_ptr<T>>(ServiceContainer&)> factory)
    {
        std::shared_ptr<T> instance = co_await factory(*container);
        container->registerLazySingleton<T>([instance](ServiceContainer&) { return instance; });
    }

    bool appliesTo(Environments environments) const
    {
        return !environments || (environments & m_container->environment());
    }

    ServiceContainer* m_container;
};

// Registers the services of one signed-in user. The composition root provides this function, and
// the sign-in calls it when it opens the scope "authenticated".
using AuthenticatedScopeInitialiser = std::function<Task<>(RegistrationHelper, quint32 userNumber)>;
